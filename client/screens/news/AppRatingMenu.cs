using Support;
using Zorvik.Kivo.Tools;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Asks the player to rate the game or to report a problem.</summary>
public sealed class AppRatingMenu : Singleton<AppRatingMenu>
{
    [Authored]
    internal PopupWidget _popup = null!;

    [Authored]
    internal Button _reportIssueButton = null!;

    [Authored]
    internal Button _rateAppButton = null!;

    [Authored]
    internal Button _backButton = null!;

    public PopupWidget Popup => _popup;

    public void Show() => _popup.Show();

    public void Hide() => _popup.Hide();

    protected override void OnFirstFrame()
    {
        _popup.ModalPanel.SetActive(false);
        _rateAppButton.SceneObject.SetActive(GamePage.IsAvailable);
        _rateAppButton.Clicked.AddListener(OnRateButtonClicked);
        _reportIssueButton.SceneObject.SetActive(SupportGameplayManager.HasAddress);
        _reportIssueButton.Clicked.AddListener(SupportGameplayManager.ShowConversation);
        _backButton.Clicked.AddListener(Hide);
    }

    /// <summary>Opens the page for ratings. If that succeeds, the player isn't asked again.</summary>
    private static void OnRateButtonClicked()
    {
        if (RateUsMenu.TryGetInstance?.OpenNativeRateUs() != true)
            return;
        StoredPrefsHelper.SetInt(KivoConstants.APP_RATED_KEY, 1);
        StoredPrefsHelper.Save();
    }
}
