/*
 * Fills the reward description of one tier from a GPEventReward. Init hides the bottom container,
 * then passes each kind of reward to its own method. Amounts go through InitAmount, which picks a
 * picture by threshold, while liveries and helmets go through InitItem, which loads a picture by
 * ID. Both switch the container on again through ShowBottom if they have something to show.
 */
using Purchase;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Shows the rewards of a tier: money, parts by rarity, a livery and a helmet.</summary>
public sealed class GPEventLevelRewardDescriptionContainer : Component, IBeforeStore
{
    // The pictures depend on the amount.
    [Authored]
    internal Image? _creditsImage;

    [Authored]
    internal Image? _ressourcePointImage;

    [Authored]
    internal Label _creditsText = null!;

    [Authored]
    internal Label _ressourcePointText = null!;

    // Each picture is for amounts below its threshold, the last one also for all higher amounts. Sorted by threshold.
    [Authored]
    internal List<ThresholdSprite> _creditsThresholdSpriteList = [];

    [Authored]
    internal List<ThresholdSprite> _ressourcePointsThresholdSpriteList = [];

    /// <summary>Sorted by rarity, most common first.</summary>
    [Authored]
    internal List<Label> _partTexts = [];

    /// <summary>Containers of the texts, in the same order.</summary>
    [Authored]
    internal List<SceneObject> _partContainers = [];

    [Authored]
    internal GPEventRewardItem? _liveryContainer;

    [Authored]
    internal GPEventRewardItem? _helmetContainer;

    /// <summary>Contains everything except the parts.</summary>
    [Authored]
    internal SceneObject? _bottomContainer;

    public void Init(GPEventReward? reward)
    {
        // Has to come before the calls below, because they only ever show the container. Hidden
        // later, it would take the rewards just filled in with it.
        if (_bottomContainer != null)
            _bottomContainer.SetActive(false);
        // A null reward becomes zero amounts and empty lists, so the calls that fill the view also
        // clear what an earlier reward left there.
        InitCredits(reward?.KivoCredits ?? 0);
        InitResourcePoints(reward?.ResourcePoints ?? 0);
        InitParts(reward?.CardPackID ?? "");
        InitLiveries(reward?.LiveryUIDs ?? []);
        InitHelmets(reward?.HelmetIDs ?? []);
    }

    public void InitCredits(int value) =>
        InitAmount(
            value,
            _creditsImage,
            _creditsThresholdSpriteList,
            _creditsText,
            $"{FormatHelper.GetConsumableIcon(Consumable.KivoTicket)}x{value}"
        );

    public void InitResourcePoints(int value) =>
        InitAmount(
            value,
            _ressourcePointImage,
            _ressourcePointsThresholdSpriteList,
            _ressourcePointText,
            $"<size=150%>{TextIcon.RESOURCE_POINTS}</size>x{value}"
        );

    public void InitParts(string cardPackId)
    {
        // If a link of this chain is missing or the entry has another type, the pack is null, the
        // counts are 0 and the containers are hidden.
        var pack =
            cardPackId.Length > 0
                ? DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetCustom(cardPackId) as IShopPackDescription
                : null;
        ReadOnlySpan<int> counts =
        [
            pack?.GuaranteedRegularParts ?? 0,
            pack?.GuaranteedRareParts ?? 0,
            pack?.GuaranteedEpicParts ?? 0,
            pack?.GuaranteedLegendaryParts ?? 0,
        ];
        // Ends with the shorter of the two lists, so a container after the fourth stays as it is.
        // _partTexts needs an entry for each container handled here.
        for (int i = 0; i < _partContainers.Count && i < counts.Length; i++)
        {
            _partContainers[i].SetActive(counts[i] > 0);
            _partTexts[i].Text = $"x{counts[i]}";
        }
    }

    public void InitLiveries(List<string> ids) => InitItem(_liveryContainer, ids);

    public void InitHelmets(List<string> ids) => InitItem(_helmetContainer, ids);

    /// <summary>
    /// Takes the first threshold above the value. With thresholds 10 and 50, 9 gives the first
    /// picture, 10 the second, and 80, which no threshold exceeds, the last. An empty list gives
    /// null.
    /// </summary>
    public static Sprite? GetSpriteFrom(List<ThresholdSprite> pictures, int value) =>
        (pictures.Find(picture => picture._threshold > value) ?? pictures.LastOrDefault())?._sprite;

    void IBeforeStore.BeforeStore()
    {
        // GetSpriteFrom takes the first match, so a list out of order could give the picture of
        // too high a threshold.
        _creditsThresholdSpriteList.Sort(ThresholdSprite.comparison);
        _ressourcePointsThresholdSpriteList.Sort(ThresholdSprite.comparison);
    }

    private void InitAmount(int value, Image? image, List<ThresholdSprite> pictures, Label text, string words)
    {
        text.SceneObject.SetActive(value > 0);
        if (image != null)
            image.SceneObject.SetActive(value > 0);
        // Leaves before ShowBottom, so an amount of 0 or less doesn't bring up the container.
        if (value < 1)
            return;
        ShowBottom();
        text.Text = words;
        if (image != null)
            image.Sprite = GetSpriteFrom(pictures, value);
    }

    /// <summary>Shows only the first item, as soon as its picture is loaded.</summary>
    private void InitItem(GPEventRewardItem? item, List<string> ids)
    {
        if (item == null)
            return;
        item.Clear();
        item.Hide();
        if (ids is not [var first, ..])
            return;
        ShowBottom();
        item.LoadImage(first, static loaded => loaded.Show());
    }

    private void ShowBottom()
    {
        if (_bottomContainer != null)
            _bottomContainer.SetActive(true);
    }
}
