using Purchase;
using Zorvik.Kivo.Shop;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows the contents of a blueprint: the number of parts, and the probability of each rarity.</summary>
public sealed class BlueprintPack : RnDUIComponent
{
    private const string LeaguePlaceholder = "%%leagueTier%%";

    /// <summary>The lowest league with its own packs. League 9, in which new players start, uses the same packs.</summary>
    private const int LowestLeague = ServerTag.League8 - ServerTag.League0;

    [Authored]
    internal LocalizedRichText _leagueTierText = null!;

    [Authored]
    internal LocalizedString _eliteLeagueLocalizedString = new();

    [Authored]
    internal LocalizedString _leagueTierLocalizedString = new();

    /// <summary>By rarity: the blueprint's image, and names and values of the drop rates.</summary>
    [Authored]
    internal SceneObject[] _boxGroups = [];

    [Authored]
    internal Label[] _dropRateLabels = [];

    [Authored]
    internal Label[] _dropRateValues = [];

    /// <summary>Contains the drop rates.</summary>
    [Authored]
    internal SceneObject _contents = null!;

    [Authored]
    internal Label _badgingPartNumberValue = null!;

    /// <summary>Returns the shop pack of a blueprint, or null if there is none.</summary>
    public static IShopPackDescription? Find(PartRarity rarity, int leagueTier)
    {
        ServerTag[] tags =
        [
            ServerTag.LootBox,
            ServerTag.League0 + (byte)Math.Clamp(leagueTier, 0, LowestLeague),
            ServerTag.Regular + (byte)rarity,
        ];
        return ShopHelpers.GetItemsByTags(tags).OfType<IShopPackDescription>().FirstOrDefault();
    }

    /// <summary>Shows the pack and returns it. Without a pack, only the blueprint is shown.</summary>
    public IShopPackDescription? Show(PartRarity rarity, int leagueTier)
    {
        UpdateRarity(rarity);
        UpdateLeagueTier(leagueTier);
        IShopPackDescription? pack = Find(rarity, leagueTier);
        _contents.SetActive(pack is not null);
        if (pack is null)
        {
            Logger.LogWarning(nameof(BlueprintPack), $"Unable to get pack description for league: {leagueTier} and rarity: {rarity}");
            return null;
        }
        UpdateBadging(pack.MaxPartCount);
        UpdateDropRates(pack);
        return pack;
    }

    private void UpdateRarity(PartRarity rarity)
    {
        for (int i = 0; i < _boxGroups.Length; i++)
            _boxGroups[i].SetActive(i == (int)rarity);
    }

    private void UpdateLeagueTier(int leagueTier)
    {
        _leagueTierText.SetUniqueId((leagueTier == 0 ? _eliteLeagueLocalizedString : _leagueTierLocalizedString).Identifier);
        _leagueTierText.AddReplacementString(LeaguePlaceholder, $"{leagueTier}");
    }

    private void UpdateBadging(int maxPartCount) => _badgingPartNumberValue.Text = $"{maxPartCount}";

    private void UpdateDropRates(IShopPackDescription packDesc)
    {
        float[] rates =
        [
            packDesc.RegularPartsDropRate,
            packDesc.RarePartsDropRate,
            packDesc.EpicPartsDropRate,
            packDesc.LegendaryPartsDropRate,
        ];
        int[] certain = [0, packDesc.GuaranteedRareParts, packDesc.GuaranteedEpicParts, packDesc.GuaranteedLegendaryParts];
        // Without drop rates, the pack contains its guaranteed parts. Regular parts fill the rest.
        bool isKnown = rates.Sum() == 0f;
        certain[0] = packDesc.MaxPartCount - certain.Sum();
        for (int i = 0; i < rates.Length; i++)
        {
            _dropRateLabels[i].Transform.Parent!.SceneObject.SetActive(!isKnown || certain[i] > 0);
            _dropRateValues[i].Text = isKnown ? $"{certain[i]}x" : $"{rates[i]}%";
            if (_palette is { } colors)
                _dropRateLabels[i].Color = _dropRateValues[i].Color = colors.GetRarityColor((PartRarity)i);
        }
    }
}
