/*
 * Presents a season pass in the popup, either for one event season or for a whole year. Init with
 * an event id fills the texts, pictures, flags and rewards from the season's description; a
 * negative id goes to the other Init, which only switches layers. From then on OnFrame drives two
 * things: the slide show that highlights one feature at a time, and the countdown to the end date
 * stored by Init. OnDestroy clears the flags collected in _flagList.
 */
using System.Globalization;
using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Event;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>One of the features of a pass. The popup highlights them in turn.</summary>
[Storable]
public sealed class SeasonPassPopupFeature
{
    [Authored]
    internal Label _featureLabel = null!;

    [Authored]
    internal CanvasGroup _featurePanel = null!;
}

/// <summary>The advantages of a pass for a season of grands prix or for a whole year.</summary>
public sealed class ShopPopupSeasonPassContent : IShopPopupContent
{
    /// <summary>Higher values make a feature's highlight fade in and out faster.</summary>
    private const float FadeSteepness = 5f;

    [Authored]
    internal AsyncSpriteLoader _logoEvent = null!;

    [Authored]
    internal Label _eventTitle = null!;

    [Authored]
    internal Label _endRewardFactorImageText = null!;

    // The advantages: immediate gifts, all grands prix, and larger rewards at the end. Each advantage has a main text and a smaller text below.
    [Authored]
    internal LocalizedRichText _firstBulletText = null!;

    [Authored]
    internal LocalizedRichText _unlockAllGpText = null!;

    [Authored]
    internal LocalizedRichText _endRewardFactorText = null!;

    [Authored]
    internal LocalizedRichText _firstBulletSubText = null!;

    [Authored]
    internal LocalizedRichText _unlockAllGpSubText = null!;

    [Authored]
    internal LocalizedRichText _endRewardFactorSubText = null!;

    [Authored]
    internal LocalizedRichText _timerText = null!;

    [Authored]
    internal Image? _backGround;

    [Authored]
    internal Image? _firstBulletImage;

    [Authored]
    internal Image? _flagModel;

    [Authored]
    internal SceneObject? _flagContainer;

    // The layers for the pass of a season of grands prix, and for the pass of a year.
    [Authored]
    internal SceneObject? _eventLayer;

    [Authored]
    internal SceneObject? _yearLayer;

    [Authored]
    internal SeasonPassPopupFeature[] _seasonPassFeatures = [];

    [Authored]
    internal Color _highlightedFeatureTextColor = Color.White;

    [Authored]
    internal Color _normalFeatureTextColor = Color.Black;

    /// <summary>Seconds per feature.</summary>
    [Authored]
    internal float _transitionFeatureTime = 5f;

    /// <summary>
    /// Filled by SeasonFlags.Fill for each event and cleared in OnDestroy.
    /// </summary>
    private readonly List<Image> _flagList = [];
    /// <summary>
    /// Seconds since the current feature was highlighted.
    /// </summary>
    private float _currentTime;
    /// <summary>
    /// Kept when the popup is disabled, so the slide show resumes at the same feature.
    /// </summary>
    private int _currentIndex;
    private DateTime _endEventDate;
    /// <summary>
    /// The whole seconds last written to the timer. The time left is never below 0, so -1 matches
    /// nothing and forces the next frame to write.
    /// </summary>
    private long _shownSeconds = -1;

    /// <summary>Shows the pass of a year, which is the only one without an event.</summary>
    public override void Init(IQuorStoreItem item)
    {
        // Needs a year layer in the layout as well as a year pass as the offer's first item.
        // Without either, the popup logs an error and closes.
        bool isOfYear =
            _yearLayer != null
            && item.Purchasable is StoreDescription { Items: [var first, ..] }
            && ShopHelpers.PurchaseDesc?.GetCustom(first) is SeasonPassPackDescription;
        ShowLayer(isOfYear);
        if (isOfYear)
            return;
        Logger.LogError(GetType().Name, "Can not set season pass without season pass UID");
        ShopPopup.TryGetInstance?.Hide();
    }

    public override void Init(IQuorStoreItem item, int eventUId)
    {
        if (eventUId < 0)
        {
            Init(item);
            return;
        }
        if (GPEventHelper.GetEventDescription<GPEventSeasonDescription>(eventUId) is not { } season)
        {
            Logger.LogError(GetType().Name, $"Active agent uid : {eventUId} has no GPEventDescription");
            ShopPopup.TryGetInstance?.Hide();
            return;
        }
        ShowLayer(isOfYear: false);
        _endEventDate = season.AgentsOngoing.UtcEnd;
        // Forces a new timer text even if the new event has the same number of seconds left as the
        // previous one.
        _shownSeconds = -1;
        _eventTitle.Text = season.LocalizedName;
        _endRewardFactorImageText.Text = FormatFactor(season);
        if (season.UiSpriteTitlePath.Length > 0)
            _logoEvent.LoadSprite(season.UiSpriteTitlePath, PriorityLoad.Instant, null, forceReleaseOnDestroy: false);
        Load(_backGround, season.UiSpriteBackgroundPath);
        SeasonFlags.Fill(_flagList, season, _flagModel, _flagContainer, PriorityLoad.High);
        // Goes before SetRewards: it may give the reward text a new key, whose placeholders
        // SetRewards then fills.
        SetBullets(season);
        SetRewards(season);
        // Reached only after an event's pass was found and filled in; the year pass and the error
        // paths don't report.
        ShopAnalytics.ReportSeasonPassShown();
    }

    /// <summary>
    /// Starts from a clean state: only the current feature is lit and its time begins again.
    /// </summary>
    protected override void OnEnable()
    {
        _currentTime = 0f;
        for (int i = 0; i < _seasonPassFeatures.Length; i++)
            Light(i, i == _currentIndex ? 1f : 0f);
    }

    protected override void OnFrame()
    {
        // While the year pass is shown, the event layer is off, so neither the slide show nor the
        // timer runs. A layout without an event layer always updates.
        if (_eventLayer != null && !_eventLayer.ActiveSelf)
            return;
        // Guards the index and the modulo in UpdateFeatureSlide against an empty array.
        if (_seasonPassFeatures.Length > 0)
            UpdateFeatureSlide();
        TimeSpan left = _endEventDate - SeasonalManager.GetSeasonalUTCNow();
        // After the end, the timer stays at zero instead of counting into negative time.
        if (left < TimeSpan.Zero)
            left = TimeSpan.Zero;
        // Writes the text once per second and not once per frame: 59.9 and 59.2 seconds both cut
        // to 59, so the second one returns here.
        if ((long)left.TotalSeconds == _shownSeconds)
            return;
        _shownSeconds = (long)left.TotalSeconds;
        _timerText.AddReplacementString(
            "%%time%%",
            LocalizationTools.FormatDDHHMMSS((float)left.TotalSeconds, LocalizationTools.TimeSeparator.Space)
        );
    }

    protected override void OnDestroy()
    {
        SeasonFlags.Clear(_flagList);
        base.OnDestroy();
    }

    /// <summary>
    /// Exactly one of the two layers is on if the layout has both.
    /// </summary>
    private void ShowLayer(bool isOfYear)
    {
        if (_eventLayer != null)
            _eventLayer.SetActive(!isOfYear);
        if (_yearLayer != null)
            _yearLayer.SetActive(isOfYear);
    }

    private static void Load(Image? picture, string path)
    {
        if (picture == null)
            return;
        // Without a path the picture is made transparent, so that no empty or old image shows.
        if (path.Length > 0)
            UIHelpers.LoadImage(path, picture, null, typeof(ShopPopupSeasonPassContent));
        else
            picture.SetAlpha(0f);
    }

    /// <summary>
    /// Prints the factor as a whole number with no culture influence, such as x3. Grow calculates
    /// with the unrounded factor.
    /// </summary>
    private static string FormatFactor(GPEventSeasonDescription season) =>
        string.Create(CultureInfo.InvariantCulture, $"x{season.SeasonPassFactor:0}");

    /// <summary>
    /// Takes the placeholder names without their percent signs and adds them here.
    /// </summary>
    private static void Fill(LocalizedRichText text, params ReadOnlySpan<(string Name, string Value)> values)
    {
        foreach ((string name, string value) in values)
            text.AddReplacementString($"%%{name}%%", value);
    }

    private void UpdateFeatureSlide()
    {
        _currentTime += Clock.FrameTime;
        if (_currentTime > _transitionFeatureTime)
        {
            Light(_currentIndex, 0f);
            // Wraps around: with three features, 2 is followed by 0. The new feature's panel is
            // still at 0 from before and starts to fade in on the next frame.
            _currentIndex = (_currentIndex + 1) % _seasonPassFeatures.Length;
            _currentTime = 0f;
            _seasonPassFeatures[_currentIndex]._featureLabel.Color = _highlightedFeatureTextColor;
        }
        else
        {
            // Half a sine wave over the feature's time, scaled by 5. At 5 seconds per feature it
            // passes 1 after about 0.32 s, peaks at 5 in the middle and falls below 1 at about
            // 4.68 s, so the panel fades only briefly at both ends if Alpha treats values above 1
            // as full.
            _seasonPassFeatures[_currentIndex]._featurePanel.Alpha =
                FadeSteepness * MathF.Sin(MathF.PI * _currentTime / _transitionFeatureTime);
        }
    }

    private void Light(int feature, float opacity)
    {
        _seasonPassFeatures[feature]._featureLabel.Color = opacity > 0f ? _highlightedFeatureTextColor : _normalFeatureTextColor;
        _seasonPassFeatures[feature]._featurePanel.Alpha = opacity;
    }

    private void SetBullets(GPEventSeasonDescription season)
    {
        (LocalizedRichText Text, LocalizedRichText More)[] lines =
        [
            (_firstBulletText, _firstBulletSubText),
            (_unlockAllGpText, _unlockAllGpSubText),
            (_endRewardFactorText, _endRewardFactorSubText),
        ];
        // Pairs bullets with lines by position. Surplus bullets are ignored, and lines without a
        // bullet, or with an empty text in it, keep their present key.
        for (int i = 0; i < Math.Min(lines.Length, season.EventPassPopupBullets.Count); i++)
        {
            EventPassPopupBulletData bullet = season.EventPassPopupBullets[i];
            if (bullet.BulletText.Length > 0)
                lines[i].Text.SetUniqueId(bullet.BulletText);
            if (bullet.BulletSubText.Length > 0)
                lines[i].More.SetUniqueId(bullet.BulletSubText);
        }
        // Only the first bullet has a picture here; with no bullets the empty path makes Load hide
        // it.
        Load(_firstBulletImage, season.EventPassPopupBullets is [var first, ..] ? first.BulletBundlePath : "");
        int count = season.GPEventDescriptionUIDs.Count;
        // The cost of a single grand prix, with negative results raised to 0. The text shows it
        // times the number of grands prix: 50 for each of 10 gives 500.
        int cost = Math.Max(0, season.GetPoolMappingEntryCost(GPEventHelper.GetLeaguePool(season)));
        ReadOnlySpan<LocalizedRichText> unlockTexts = [_unlockAllGpText, _unlockAllGpSubText];
        foreach (LocalizedRichText text in unlockTexts)
            Fill(text, ("eventName", season.LocalizedName), ("count", $"{count}"), ("price", $"{cost * count}"));
        Fill(_endRewardFactorText, ("passfactor", FormatFactor(season)));
    }

    /// <summary>Shows the season's reward for the highest score, increased by the pass.</summary>
    private void SetRewards(GPEventSeasonDescription season)
    {
        // The tier with the highest minimum score is the top reward. With no tiers this is null,
        // and the values below become empty texts.
        GPEventReward? best = season
            .GPEventRewardsWithCondition.MaxBy(static tier => tier.MinValue)
            ?.GetRewardForLeaguePool(GPEventHelper.GetLeaguePool(season));
        // Stays null if the reward has no card pack or the id leads to another kind of item; then
        // only the two part counts are empty.
        var pack = best is { CardPackID.Length: > 0 } ? ShopHelpers.PurchaseDesc?.GetCustom(best.CardPackID) as IShopPackDescription : null;
        Fill(
            _endRewardFactorSubText,
            ("passfactor", FormatFactor(season)),
            ("creditsValue", Grow(best?.KivoCredits)),
            ("resourcePointValue", Grow(best?.ResourcePoints)),
            ("count", Grow(pack?.GuaranteedEpicParts)),
            ("count2", Grow(pack?.GuaranteedLegendaryParts))
        );

        // Rounds up in the player's favor: 25 × 1.5 = 37.5 becomes 38. A missing amount gives an
        // empty text, while an amount of 0 gives 0.
        string Grow(int? amount) => amount is { } value ? $"{(int)MathF.Ceiling(value * season.SeasonPassFactor)}" : "";
    }
}
