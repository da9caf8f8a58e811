using System.Globalization;
using System.Text;
using Zorvik.Kivo.Ads;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Localization;
using Zorvik.UI;
using State = Zorvik.Kivo.Ads.KivoAdsGameplayManager.State;

namespace Zorvik.Kivo.UI.Ads;

/// <summary>Button for a rewarded advert. Shows its reward, or when it is available again.</summary>
public class KivoAdButton : Component
{
    private const string REWARDS_SEPARATOR = " ";
    private const string PURCHASE_FREE = "PURCHASE_FREE";
    private const string COMMON_SHORTHOUR = "COMMON_SHORTHOUR";
    private const string COMMON_SHORTHMINUTE = "COMMON_SHORTMINUTE";
    private const string COMMON_PLAY_SEVERAL_DUELS = "COMMON_PLAY_SEVERAL_DUELS";
    private const string COMMON_PLAY_ONE_DUEL = "COMMON_PLAY_ONE_DUEL";
    private const string COMMON_LOADING = "COMMON_LOADING";
    private const string COMMON_SKIP = "COMMON_COMMON_SKIP";

    private const int SecondsPerHour = 3600;
    private const int SecondsPerMinute = 60;

    [Authored]
    internal KivoAdType _adType;

    [Authored]
    internal Button _button = null!;

    [Authored]
    internal SceneObject _visualContainer = null!;

    [Authored]
    internal Label? _adRewardText;

    [Authored]
    internal Label? _adCooldownText;

    [Authored]
    internal string _smallCreditsPath = "";

    [Authored]
    internal Image? _smallCreditsImage;

    public void Show() => _visualContainer.SetActive(true);

    public void Hide() => _visualContainer.SetActive(false);

    public void SetAsAvailable(KivoAdRewardType[] rewardsTypes, int[] rewardsValues)
    {
        _button.Interactable = true;
        if (_adCooldownText != null)
            _adCooldownText.SceneObject.SetActive(false);
        if (_adRewardText == null)
            return;
        _adRewardText.SceneObject.SetActive(true);
        _adRewardText.Text = string.Join(REWARDS_SEPARATOR, rewardsTypes.Zip(rewardsValues, Write));
    }

    public void SetAsUnavailable(KivoAdCooldownType cooldownType, int value)
    {
        _button.Interactable = false;
        if (_adRewardText != null)
            _adRewardText.SceneObject.SetActive(false);
        if (_adCooldownText == null)
            return;
        _adCooldownText.SceneObject.SetActive(true);
        string text = cooldownType switch
        {
            KivoAdCooldownType.Time => WriteTime(value),
            KivoAdCooldownType.Duels when value == 1 => GetText(COMMON_PLAY_ONE_DUEL),
            KivoAdCooldownType.Duels => GetText(COMMON_PLAY_SEVERAL_DUELS).Replace("%%count%%", $"{value}"),
            KivoAdCooldownType.Loading => GetText(COMMON_LOADING),
            _ => throw new NotImplementedException($"Cool-down type {cooldownType} is not handled !"),
        };
        if (_adCooldownText.Text != text)
            _adCooldownText.Text = text;
    }

    public virtual void OnButtonClick() => KivoAdsGameplayManager.TryGetInstance?.DisplayAd(_adType, this);

    public void UpdateStateIfNecessary(KivoAdType adType, State newState, KivoAdData? adData)
    {
        if (adData is null || adType != _adType)
            return;
        switch (newState)
        {
            case State.Ready:
                SetAsAvailable(KivoAdsTools.GetRewardsTypes(adType), adData.RewardsValues ?? []);
                Show();
                break;
            case State.Unavailable when adType == KivoAdType.DailyGift && !_visualContainer.ActiveInHierarchy:
                break;
            case State.Unavailable:
                SetAsUnavailable(adData.GetCurrentCooldownType(), adData.GetCooldownValue());
                Show();
                break;
            case State.Loading:
                SetAsUnavailable(KivoAdCooldownType.Loading, 0);
                Show();
                break;
            case State.Hidden:
                Hide();
                break;
        }
    }

    protected override void OnFirstFrame()
    {
        _button.Clicked.AddListener(OnButtonClick);
        if (_smallCreditsPath.Length > 0)
            UIHelpers.LoadImage(_smallCreditsPath, _smallCreditsImage, OnSmallCreditsLoaded, GetType());
    }

    protected override void OnEnable()
    {
        if (KivoAdsGameplayManager.TryGetInstance is not { } ads)
            return;
        ads.OnAdStateUpdate += UpdateStateIfNecessary;
        ads.RegisterButtonType(_adType);
    }

    protected override void OnDisable()
    {
        if (KivoAdsGameplayManager.TryGetInstance is not { } ads)
            return;
        ads.UnregisterButtonType(_adType);
        ads.OnAdStateUpdate -= UpdateStateIfNecessary;
    }

    protected void OnSmallCreditsLoaded(Sprite? picture)
    {
        if (_smallCreditsImage != null)
            _smallCreditsImage.SceneObject.SetActive(picture != null);
    }

    private static string GetText(string text) => LocalizationTools.GetText(text);

    /// <summary>Formats hours and minutes. Seconds aren't shown.</summary>
    private static string WriteTime(int seconds)
    {
        var text = new StringBuilder("+");
        if (seconds >= SecondsPerHour)
            text.Append(CultureInfo.InvariantCulture, $"{seconds / SecondsPerHour:D2}{GetText(COMMON_SHORTHOUR)} ");
        return text.Append(CultureInfo.InvariantCulture, $"{seconds % SecondsPerHour / SecondsPerMinute:D2}{GetText(COMMON_SHORTHMINUTE)}")
            .ToString();
    }

    private string Write(KivoAdRewardType type, int value) =>
        type switch
        {
            KivoAdRewardType.KivoTickets when _adType == KivoAdType.MainMenu =>
                $"{GetText(PURCHASE_FREE)}  +{value} <size=110%>{TextIcon.KIVO_TICKETS}</size>",
            KivoAdRewardType.KivoTickets => $"{value} {TextIcon.KIVO_TICKETS}",
            KivoAdRewardType.ResourcePoints => $"{value} {TextIcon.RESOURCE_POINTS}",
            KivoAdRewardType.BoostDuelRewardsPercentage =>
                $"{(value / 100f + 1f).ToString("0.#", CultureInfo.CurrentCulture)}x {TextIcon.RESOURCE_POINTS}",
            KivoAdRewardType.Part => GetText(PURCHASE_FREE),
            KivoAdRewardType.SkipChallenge => GetText(COMMON_SKIP),
            _ => throw new NotImplementedException($"Reward type {type} is not handled !"),
        };
}
