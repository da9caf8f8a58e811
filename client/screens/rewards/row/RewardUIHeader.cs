using System.Globalization;
using SeasonalContent;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>The header of a row of rewards: title, remaining time, and the pass that multiplies the rewards.</summary>
public class RewardUIHeader : Component
{
    [Authored]
    internal Label? _rewardHeaderTitleText;

    [Authored]
    internal Label? _rewardHeaderSubtitleText;

    [Authored]
    internal Label? _rewardHeaderChronoText;

    [Authored]
    internal Image? _backgroundImage;

    [Authored]
    internal Button? _eventPassButton;

    [Authored]
    internal LocalizedRichText? _eventPassButtonFactorPassValue;

    private DateTime _endCountdownValue = DateTime.MinValue;
    private long _shownSeconds = -1;

    public Image? BackgroundImage => _backgroundImage.Alive;

    /// <param name="startCountdownValue">End of the countdown. <see cref="DateTime.MinValue"/> for none.</param>
    public void SetHeaderInfo(
        string titleText,
        string subtitleText,
        DateTime startCountdownValue,
        bool useEventPass,
        bool ownEventPass,
        float rewardFactorPass
    )
    {
        if (_rewardHeaderTitleText != null)
            _rewardHeaderTitleText.Text = titleText;
        if (_rewardHeaderSubtitleText != null)
            _rewardHeaderSubtitleText.Text = subtitleText;
        _endCountdownValue = startCountdownValue;
        _shownSeconds = -1;
        if (useEventPass)
        {
            _eventPassButtonFactorPassValue?.AddReplacementString(
                "%%passfactor%%",
                $"x{rewardFactorPass.ToString("0", CultureInfo.InvariantCulture)}"
            );
        }
        _eventPassButton?.SceneObject.SetActive(useEventPass && !ownEventPass);
        ShowTime();
    }

    protected override void OnFrame() => ShowTime();

    private void ShowTime()
    {
        if (_rewardHeaderChronoText is not { SceneObject.ActiveInHierarchy: true } text)
            return;
        TimeSpan left = _endCountdownValue == DateTime.MinValue ? TimeSpan.Zero : _endCountdownValue - SeasonalManager.GetSeasonalUTCNow();
        long seconds = Math.Max(0L, (long)left.TotalSeconds);
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        text.Text = seconds == 0 ? "" : $"{TextIcon.TIME} {LocalizationTools.FormatDDHHMMSS(left, LocalizationTools.TimeSeparator.Space)}";
    }
}
