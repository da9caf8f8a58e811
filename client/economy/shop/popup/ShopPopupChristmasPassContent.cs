/*
 * Sums up what the holiday pass gives over all its days and shows the time left to get it. Init
 * reads the pass from the game settings, writes the number of days and the countdown, and lets
 * Count add each day's parts to one array of totals by rarity. That array, the count texts and the
 * containers share the same index, so their order must agree.
 */
using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The contents of the holiday pass on all its days.</summary>
public sealed class ShopPopupChristmasPassContent : IShopPopupContent
{
    /// <summary>Containers of the parts, by rarity.</summary>
    [Authored]
    internal SceneObject[] _partsContainers = [];

    [Authored]
    internal Label[] _partsCountTexts = [];

    [Authored]
    internal TextSizeLinker? _partsTextSizeLinker;

    [Authored]
    internal SceneObject _remainingTimeContainer = null!;

    [Authored]
    internal LocalizedRichText _remainingTimeLocalizedText = null!;

    [Authored]
    internal LocalizedRichText _detailsLocalizedText = null!;

    public override void Init(IQuorStoreItem item)
    {
        // The title is set before the lookup, so it is there even if the pass can't be found.
        InitTitle(item);
        if (
            DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoChristmasPassDescription is not { } pass
        )
        {
            Logger.LogError(GetType().Name, "Failed to retrieve Kivo christmas pass description.");
            return;
        }
        _detailsLocalizedText.AddReplacementString("%%count%%", $"{pass.Days.Count}");
        // Computed once per Init; nothing in this class refreshes it while the popup is open. At
        // zero or below, the container is hidden and the text is left alone.
        TimeSpan left = pass.GetJanuaryEndDate() - SeasonalManager.GetSeasonalUTCNow();
        _remainingTimeContainer.SetActive(left > TimeSpan.Zero);
        if (left > TimeSpan.Zero)
        {
            _remainingTimeLocalizedText.AddReplacementString(
                "%%time%%",
                LocalizationTools.FormatDDHHMMSS((float)left.TotalSeconds, LocalizationTools.TimeSeparator.Space)
            );
        }
        // The number of count texts sets the number of rarities. There must be at least as many
        // containers, and at most four texts, because Count supplies four values.
        int[] parts = new int[_partsCountTexts.Length];
        for (int day = 0; day < pass.Days.Count; day++)
            Count(pass.Days[day], day, parts);
        for (int rarity = 0; rarity < parts.Length; rarity++)
        {
            _partsContainers[rarity].SetActive(parts[rarity] > 0);
            _partsCountTexts[rarity].Text = $"×{parts[rarity]}";
        }
        // Runs after all the count texts have changed, so that the linker sees their final
        // lengths.
        if (_partsTextSizeLinker != null)
            _partsTextSizeLinker.ForceRelink();
    }

    private void Count(ChristmasPassDay day, int index, int[] parts)
    {
        CustomDescription? reward = ShopHelpers.PurchaseDesc?.GetCustom(day.RewardUID);
        // A day without a usable pack is logged and adds nothing; the other days still count.
        if (reward is not SpecializedPackDescription pack)
        {
            Logger.LogWarning(
                GetType().Name,
                reward is null ? $"Unable to get christmas pass day at index {index}" : $"Christmas pass day pack at index {index} is null."
            );
            return;
        }
        // Packs of other types are valid rewards but hold no parts to count, so they are skipped
        // without a log entry.
        if (pack.PackType != SpecializedPackType.Parts)
            return;
        int[] found = [pack.RegularPartsCount, pack.RarePartsCount, pack.EpicPartsCount, pack.LegendaryPartsCount];
        for (int rarity = 0; rarity < parts.Length; rarity++)
            parts[rarity] += found[rarity];
    }
}
