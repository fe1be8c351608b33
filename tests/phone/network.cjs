// The phone's way to the network, by Node's.
const http = require('node:http')

globalThis.XMLHttpRequest = class {
  upload = {}
  headers = {}
  withCredentials = true

  open(method, address) {
    Object.assign(this, {method, address})
  }

  setRequestHeader(name, value) {
    this.headers[name] = value
  }

  getResponseHeader(name) {
    return this.told[name.toLowerCase()] ?? null
  }

  send(body) {
    // A line that is kept may be closed by the server while a page is still being compiled.
    const headers = {...this.headers, ...(this.withCredentials && {Cookie: 'left by a web page'})}
    const options = {agent: false, method: this.method, headers}
    this.request = http.request(this.address, options, reply => {
      this.status = reply.statusCode
      this.told = reply.headers
      this.responseText = ''
      reply.setEncoding('utf8').on('data', text => (this.responseText += text))
      reply.on('end', () => this.onload())
    })
    this.request.on('error', () => this.onerror()).end(body)
  }

  abort() {
    this.request.destroy()
  }
}
