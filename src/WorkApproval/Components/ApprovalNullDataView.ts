export {NoData as ApprovalNullDataView} from '../../office/NoData'
