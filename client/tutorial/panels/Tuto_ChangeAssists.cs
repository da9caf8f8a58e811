using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Offers fewer driving aids to fast players.</summary>
public sealed class Tuto_ChangeAssists : QueuedTutorialPanel
{
    // The question, and the settings that are shown after a yes.
    [Authored]
    internal SceneObject _wannaChangeAssistsPanel = null!;

    [Authored]
    internal SceneObject _tutoAssistsPanel = null!;

    private static bool HasAssists =>
        KivoPlayerProfile.Current?.SettingsProfile is KivoSettingsProfile settings
        && settings.BrakingAssistance + settings.AntiSkiddingAssistance + settings.SteeringAssistance > 0f;

    public override void Show()
    {
        if (HasAssists && TutorialManager.IsPlayerAnExpert())
            base.Show();
        else
            ValidateAction();
    }

    // Bound to the controls.

    public void OnLetsTryButtonPressed()
    {
        ShowPage(isQuestion: false);
        // The slider is the only setting, so submitting it selects the button below.
        _tutoAssistsPanel.GetComponentInChildren<Slider>()!.SubmitMovesOn = true;
        ReportAdjustment(isAdjusted: true);
    }

    public void OnNoThanksButtonPressed()
    {
        ReportAdjustment(isAdjusted: false);
        ValidateAction();
    }

    public void OnValidateButtonPressed() => ValidateAction();

    public void OnSliderChanged() => UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Slider);

    protected override void Open()
    {
        base.Open();
        ShowPage(isQuestion: true);
    }

    private static void ReportAdjustment(bool isAdjusted) =>
        AnalyticsManager
            .TryGetInstance?.GetService<KivoOnboardingService>()
            ?.PlayerAdjustAssists(IPlayerProfileGameContext.GetAnalyticsPlayerData(), isAdjusted);

    private void ShowPage(bool isQuestion)
    {
        _wannaChangeAssistsPanel.SetActive(isQuestion);
        _tutoAssistsPanel.SetActive(!isQuestion);
        RefreshSelection();
    }
}
