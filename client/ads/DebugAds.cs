namespace Ads;

/// <summary>Developer panel with a button that opens the ad network's test page. Starts the ad providers without waiting for a sign-in.</summary>
public sealed class DebugAds : DebugPanel
{
    private protected override void Fill(DeveloperWindow window) =>
        window.Buttons(1, ("Test suite", static () => AdsManager.TryGetInstance?.OpenMediationTestSuite()));

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        AdsManager.InitializeManager();
    }
}
