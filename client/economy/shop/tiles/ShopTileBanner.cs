using SeasonalContent;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The banner at the top of a tile. It marks a popular item or a special deal, or shows the remaining time of a promotion.</summary>
public sealed class ShopTileBanner : RnDUIComponent
{
    public enum BannerType
    {
        MostPopular = 0,
        PromoTimer = 1,
        HotDeal = 2,
        None = 3,
    }

    private const string Time = "%%time%%";

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal SceneObject _countdownGo = null!;

    [Authored]
    internal SceneObject _mostPopularGo = null!;

    [Authored]
    internal SceneObject _hotDealGo = null!;

    [Authored]
    internal LocalizedRichText _countdownText = null!;

    [Authored]
    internal Color _mostPopularColor = Color.Magenta;

    private BannerType _bannerType = BannerType.None;
    private long _shownSeconds = -1;

    /// <summary>The end of the promotion, in the time of <see cref="SeasonalManager.GetSeasonalUTCNow"/>.</summary>
    public DateTime LeaguePackPromoEndDate { get; private set; } = DateTime.MinValue;

    /// <summary>Shows the remaining time, except on popular items.</summary>
    /// <param name="localizedStringId">The text that contains the time; empty to keep the current one.</param>
    public void ShowPromoCountdown(DateTime leaguePackPromoEndDate, string localizedStringId, Color? customBackgroundColor)
    {
        if (_bannerType == BannerType.MostPopular)
            return;
        LeaguePackPromoEndDate = leaguePackPromoEndDate;
        if (localizedStringId.Length > 0)
            _countdownText.SetUniqueId(localizedStringId);
        ShowAs(BannerType.PromoTimer);
        _background.Color = customBackgroundColor ?? Palette?.PromoColor ?? _mostPopularColor;
        _shownSeconds = -1;
    }

    public void ShowMostPopular()
    {
        ShowAs(BannerType.MostPopular);
        _background.Color = _mostPopularColor;
    }

    public void ShowHotDeal()
    {
        ShowAs(BannerType.HotDeal);
        _background.Color = _mostPopularColor;
    }

    /// <param name="resetType">Whether the banner stays hidden when <see cref="Show"/> is called.</param>
    public void Hide(bool resetType)
    {
        if (resetType)
            _bannerType = BannerType.None;
        ShowBannerType(BannerType.None);
    }

    public void Show() => ShowBannerType(_bannerType);

    /// <summary>Shows the same as another banner.</summary>
    public void Initialise(ShopTileBanner banner)
    {
        _bannerType = BannerType.None;
        switch (banner._bannerType)
        {
            case BannerType.MostPopular:
                ShowMostPopular();
                break;
            case BannerType.PromoTimer:
                ShowPromoCountdown(banner.LeaguePackPromoEndDate, "", null);
                break;
            case BannerType.HotDeal:
                ShowHotDeal();
                break;
            default:
                Hide(resetType: false);
                break;
        }
    }

    /// <summary>Updates the text once per second.</summary>
    protected override void OnFrame()
    {
        if (_bannerType != BannerType.PromoTimer)
            return;
        TimeSpan left = LeaguePackPromoEndDate - SeasonalManager.GetSeasonalUTCNow();
        if (left < TimeSpan.Zero)
            left = TimeSpan.Zero;
        long seconds = (long)left.TotalSeconds;
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _countdownText.AddReplacementString(Time, StringFormattingTools.WriteLocalizedDayCountdown(left, forceFull: true));
    }

    private void ShowAs(BannerType type)
    {
        _bannerType = type;
        ShowBannerType(type);
    }

    private void ShowBannerType(BannerType type)
    {
        _background.SceneObject.SetActive(type != BannerType.None);
        _countdownGo.SetActive(type == BannerType.PromoTimer);
        _mostPopularGo.SetActive(type == BannerType.MostPopular);
        _hotDealGo.SetActive(type == BannerType.HotDeal);
    }
}
