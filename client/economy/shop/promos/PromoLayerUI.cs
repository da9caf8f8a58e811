using System.Globalization;
using Purchase;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop;

/// <summary>Shows an offer's discount and the time until the promotion ends.</summary>
public sealed class PromoLayerUI : Component
{
    [Authored]
    internal SceneObject _modalPanel = null!;

    /// <summary>Contains the percentage.</summary>
    [Authored]
    internal LocalizedRichText _promoAmount = null!;

    [Authored]
    internal SceneObject? _promoAmountGo;

    /// <summary>Contains the remaining time.</summary>
    [Authored]
    internal LocalizedRichText _remainingTime = null!;

    [Authored]
    internal int _hoursAlertThreshold = 8;

    [Authored]
    internal Color _alertTimeColor = Color.Red;

    [Authored]
    internal Color _normalTimeColor = Color.Black;

    private PromoCountdown _clock = new();
    private bool _isPromo;

    /// <param name="itemStoreId">Used if there is no promotion for all items of the type.</param>
    public void Init(string itemStoreId, ShopContentType type)
    {
        if (type == ShopContentType.LeaguePack)
        {
            if (ShopHelpers.GetCurrentLeaguePromoDescription() is { } league && KivoPlayerProfile.Current is { } player)
                Show(player.ShopProfile.LeaguePromoEndDate, league.Percentage, type);
            else
                Hide();
        }
        else
        {
            KivoDateBasedPromoDescription? promotion = ShopHelpers.GetGroupedDateBasedPromoByContentType(type)
                ?? ShopHelpers.GetDateBasedPromoByContentId(itemStoreId, ignoreDate: false);
            if (promotion is not null)
                Show(promotion.EndDate, promotion.Percentage, type);
            else
                Hide();
        }
    }

    /// <param name="computePromoPercentage">Whether to compute the percentage from the offer's prices, instead of using the promotion's.</param>
    public void Init(KivoDateBasedPromoDescription? promo, bool computePromoPercentage)
    {
        if (promo is null)
            Hide();
        else
            Show(promo.EndDate, computePromoPercentage ? ComputePercentage(promo) : promo.Percentage, promo.ShopContentType);
    }

    public void Hide()
    {
        _isPromo = false;
        _modalPanel.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (!_isPromo)
            return;
        if (_clock.IsOver)
        {
            Hide();
        }
        else if (_clock.TryFormat(_hoursAlertThreshold, out bool isAlert, out ReadOnlySpan<char> left))
        {
            _remainingTime.AddReplacementString(
                "%%time%%",
                $"<color=#{ColorHelper.ColorToHexCode(isAlert ? _alertTimeColor : _normalTimeColor)}>{left}</color>"
            );
        }
    }

    protected override void OnDisable() => Hide();

    /// <summary>Shows the promotion. For a pass there is no percentage to display.</summary>
    private void Show(DateTime end, int percentage, ShopContentType type)
    {
        _clock.Start(end);
        _isPromo = true;
        if (_promoAmountGo != null)
            _promoAmountGo.SetActive(type != ShopContentType.SeasonPass);
        _modalPanel.SetActive(true);
        _promoAmount.AddReplacementString("%%count%%", percentage.ToString(CultureInfo.InvariantCulture));
    }

    private static int ComputePercentage(KivoDateBasedPromoDescription promo)
    {
        if (promo.IsGrouped)
            return promo.ComputeRelatedItemsHighestDiscount();
        var offer = promo.KivoPromoItemDescription?.GetItemDescription() as StoreDescription;
        return KivoPromoDescription.ComputeDiscountPercentage(offer);
    }
}
