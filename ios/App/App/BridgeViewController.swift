import Capacitor
import WebKit

/// Shows the app's pages. A swipe from the left edge closes the page on top, as in other apps.
class BridgeViewController: CAPBridgeViewController {

    override func capacitorDidLoad() {
        super.capacitorDidLoad()
        webView?.allowsBackForwardNavigationGestures = true
        ignoreFrames()
    }

    /// The app shows other people's web pages in a frame, and Capacitor would let them use the phone's plug-ins.
    private func ignoreFrames() {
        guard let handler = (bridge as? CapacitorBridge)?.webViewDelegationHandler else { return }
        handler.contentController.removeScriptMessageHandler(forName: "bridge")
        handler.contentController.add(MainFrameMessages(to: handler), name: "bridge")
    }
}

/// Passes on the messages of the app's own page, and none of the frames inside it.
private class MainFrameMessages: NSObject, WKScriptMessageHandler {

    private let handler: WKScriptMessageHandler

    init(to handler: WKScriptMessageHandler) {
        self.handler = handler
    }

    func userContentController(_ userContentController: WKUserContentController, didReceive message: WKScriptMessage) {
        guard message.frameInfo.isMainFrame else { return }
        handler.userContentController(userContentController, didReceive: message)
    }
}
