export {TitleBar as ApprovalNavigationBars} from '../../office/TitleBar'
