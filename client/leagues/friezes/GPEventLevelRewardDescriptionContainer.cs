/*
 * Fills the reward view of one grand prix tier from a GPEventReward. Init writes the two amounts,
 * hands the card pack to InitParts, which can also be called by itself, and shows one picture each
 * for livery and helmet. A reward that is null or lacks something hides the matching element, so a
 * view can be filled again without leftovers.
 */
using Purchase;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>What a tier of a grand prix brings: money, parts by their rarity, and something for the looks.</summary>
public sealed class GPEventLevelRewardDescriptionContainer : Component
{
    [Authored] internal Label _creditsText = null!, _ressourcePointText = null!;

    /// <summary>By rarity, from the most common one on.</summary>
    [Authored] internal List<Label> _partTexts = [];

    /// <summary>Each with its count, in the same order.</summary>
    [Authored] internal List<SceneObject> _partContainers = [];
    [Authored(Optional = true)] internal Image? _liveryContainer, _helmetContainer;

    public void Init(GPEventReward? reward)
    {
        Show(_creditsText, FormatHelper.GetConsumableIcon(Consumable.KivoTicket), reward?.KivoCredits ?? 0);
        Show(_ressourcePointText, FormatHelper.GetConsumableIcon(Consumable.ResourcePoint), reward?.ResourcePoints ?? 0);
        InitParts(reward?.CardPackID ?? "");
        ShowPicture(_liveryContainer, PurchaseType.Livery, reward?.LiveryUIDs);
        ShowPicture(_helmetContainer, PurchaseType.OfficialHelmet, reward?.HelmetIDs);
    }

    public void InitParts(string cardPackId)
    {
        // An empty id, a missing catalogue or a pack of another type leaves this null, which makes
        // all four counts 0 and hides the containers.
        var pack = cardPackId.Length > 0 ? DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetCustom(cardPackId) as IShopPackDescription : null;
        ReadOnlySpan<int> counts = [pack?.GuaranteedRegularParts ?? 0, pack?.GuaranteedRareParts ?? 0, pack?.GuaranteedEpicParts ?? 0, pack?.GuaranteedLegendaryParts ?? 0];
        // The order of counts must match the authored lists. Containers past the fourth are left
        // as they are, and each one handled needs a text at the same index.
        for (int i = 0; i < _partContainers.Count && i < counts.Length; i++)
        {
            _partContainers[i].SetActive(counts[i] > 0);
            _partTexts[i].Text = $"x{counts[i]}";
        }
    }

    private static void Show(Label text, string icon, int amount)
    {
        text.SceneObject.SetActive(amount > 0);
        text.Text = $"{icon} x{amount}";
    }

    /// <summary>The first one stands for all.</summary>
    private static void ShowPicture(Image? image, PurchaseType type, List<string>? ids)
    {
        if (image == null) return;
        // An empty list gives no path, just as null does, and the picture is then hidden.
        string? path = ids is [var first, ..] ? RewardPictures.FindPath(type, first, out _) : null;
        image!.SceneObject.SetActive(path is not null);
        if (path is not null) UIHelpers.LoadImage(path, image, null, typeof(GPEventLevelRewardDescriptionContainer));
    }
}
