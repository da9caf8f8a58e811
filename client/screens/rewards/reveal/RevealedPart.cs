/*
 * Fills a card's face from an owned part or from a bare description. Init builds on SetFront,
 * which resets the face to a new part with no copies, and then puts in the player's own numbers.
 * The required number is remembered, so later calls of OverridePartNumber use it too.
 */
using System.Globalization;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.UI;

/// <summary>The face of a part's card: what it is, and how many the player has by now.</summary>
public sealed class RevealedPart : RnDUIComponent
{
    [Authored] internal List<Graphic> _toColorByRarity = [];
    [Authored] internal Image _icon = null!;
    [Authored] internal Label _partName = null!, _category = null!, _partCountText = null!;
    [Authored] internal SceneObject _newPartFeedbackDisplay = null!;

    /// <summary>
    /// 0 means that no required number is known, and the count is shown without one.
    /// </summary>
    private int _required;

    public void Init(PerformancePart part)
    {
        if (part.Description is not { } description) return;
        SetFront(description);
        // Set after SetFront, which resets it to 0, and before OverridePartNumber, which reads it.
        _required = part.GetRequiredPartCount();
        OverridePartNumber(part.PartCount, forceShowNumber: false);
        DisplayAsNew(part.IsNew);
    }

    /// <summary>A part that the player doesn't have yet.</summary>
    public void SetFront(PerformancePartDescription part)
    {
        (_partName.Text, _category.Text, _required) = (part.Name, RnDHelpers.GetCategoryLocalization(part.Category), 0);
        _icon.Sprite = RnDIconCache.TryGetInstance?.GetPerformancePartIcon(part.SpriteBundlePath);
        _icon.Enabled = _icon.Sprite is not null;
        // Each graphic keeps its own transparency and only takes over the colour.
        if (_palette is { } colors)
            foreach (Graphic graphic in _toColorByRarity) graphic.Color = colors.GetRarityColor(part.Rarity).WithAlpha(graphic.Color.A);
        OverridePartNumber(0, forceShowNumber: false);
        DisplayAsNew(true);
    }

    public void OverridePartNumber(int count, bool forceShowNumber)
    {
        // A count of 0 is hidden unless forced. With 10 required, 3 gives "3/10"; with 0 required,
        // "x3".
        _partCountText.SceneObject.SetActive(forceShowNumber || count > 0);
        _partCountText.Text = _required > 0 ? string.Create(CultureInfo.InvariantCulture, $"{count}/{_required}") : string.Create(CultureInfo.InvariantCulture, $"x{count}");
    }

    public void DisplayAsNew(bool isNew) => _newPartFeedbackDisplay.SetActive(isNew);
}
