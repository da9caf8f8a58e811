using Purchase;
using Store;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The content for a daily part. It shows how many copies the player would have after the purchase.</summary>
public sealed class ShopPopupDailyPackContent : IShopPopupContent
{
    private const int None = -1;

    [Authored]
    internal LocalizedRichText _remainingParts = null!;

    [Authored]
    internal RnDPartOverview _partPreviewer = null!;

    [Authored]
    internal Label _partName = null!;

    [Authored]
    internal PromoLayerUI _promoUI = null!;

    private int _count;

    public override void Init(IQuorStoreItem item)
    {
        _promoUI.Hide();
        if (item.Purchasable is not DailyPartPackDescription pack)
            Logger.LogError(GetType().Name, "Given item is not of the required type.");
        // Only show a promotion for this part. A promotion for all daily parts is ignored, because `Count` isn't its type.
        else if (pack.HasTag(ServerTag.Discount))
            _promoUI.Init(item.Id, ShopContentType.Count);
    }

    /// <param name="left">The number that can still be bought today.</param>
    /// <param name="all">The number that can be bought per day.</param>
    public void SetRemainingParts(int left, int all)
    {
        _remainingParts.AddReplacementString("%%count%%", $"{left}");
        _remainingParts.AddReplacementString("%%count2%%", $"{all}");
    }

    public void SetPartPreview(int partUID)
    {
        if (RnDHelpers.FindPartDesc(partUID) is not { } part)
            return;
        PerformancePart? owned = KivoPlayerProfile.Current?.RndProfile.FindPartByDesc(part);
        if (owned is not null)
            _partPreviewer.Init(owned, 0, None, 0, None);
        else
            _partPreviewer.SetFront(part);
        _count = owned?.PartCount ?? 0;
        _partPreviewer.OverridePartNumber(_count, forceShowNumber: true);
        if (SceneObject.ActiveInHierarchy)
            CountUp();
        _partName.Text = $"x1 {part.Name}";
        if (Palette is { } colors)
            _partName.Color = colors.GetRarityColor(part.Rarity);
    }

    protected override void OnEnable()
    {
        if (_count >= 0 && _partPreviewer.Front is not null)
            CountUp();
    }

    private void CountUp() => _partPreviewer.AnimatePartCountUp(_count + 1, loop: true);
}
