/*
 * Turns the number of parts of each rarity into a picture. SetupCardFan collects the rarities that
 * occur in _colors, from legendary down to common, and then chooses: one upright card for a single
 * part, up to three cards of one colour for a single rarity, or one card per rarity. Each choice
 * sets the visibility of both the fan and the upright card, so the method can be called again with
 * other numbers.
 */
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A pack of parts on the league path, shown as a fan of cards in the colours of their rarities.</summary>
public sealed class PerfPartsStepRewardItem : Component
{
    private const int MaxFanCards = 4;
    private const int SingleKindFanCards = 3;

    private readonly record struct RarityCount(Color Color, int Count, Sprite? Sprite);

    /// <summary>The cards of the fan.</summary>
    [Authored]
    internal List<Image> _cards = [];

    /// <summary>Used for a single part.</summary>
    [Authored]
    internal Image _verticalCard = null!;

    [Authored]
    internal RnDColorPalette _palette = null!;

    [Authored]
    internal Sprite? _regularCard;

    [Authored]
    internal Sprite? _legendaryCard;

    /// <summary>Shows the number of parts of each rarity.</summary>
    [Authored]
    internal PackPartContent _packContent = null!;

    private readonly List<RarityCount> _colors = new(MaxFanCards);

    public void SetCardRepartition(int commonParts, int rareParts, int epicParts, int legendaryParts)
    {
        _packContent.SetCardRepartition(commonParts, rareParts, epicParts, legendaryParts);
        SetupCardFan(commonParts, rareParts, epicParts, legendaryParts);
    }

    public void SetupCardFan(int commonParts, int rareParts, int epicParts, int legendaryParts)
    {
        _colors.Clear();
        // Legendary parts need the palette colour only if they share the regular card; a card of
        // their own already tells them apart.
        Add(_legendaryCard != _regularCard ? Color.White : _palette._legendaryRarity, legendaryParts, _legendaryCard);
        Add(_palette._epicRarity, epicParts, _regularCard);
        Add(_palette._rareRarity, rareParts, _regularCard);
        Add(_palette._regularRarity, commonParts, _regularCard);
        if (_colors is [{ Count: 1 } single])
        {
            ShowOnlyVerticalCard(single.Color, single.Sprite);
            return;
        }
        _verticalCard.SceneObject.SetActive(false);
        if (_colors is [var only])
        {
            // Five rare parts give min(3, 5) = 3 cards, two give 2.
            ShowCards(Math.Min(SingleKindFanCards, only.Count));
            ColorAllCards(only.Color, only.Sprite);
            return;
        }
        // The number of parts doesn't matter here: 10 common parts and 1 epic part give two cards,
        // the epic one first. Without parts, no card is shown.
        ShowCards(Math.Min(MaxFanCards, _colors.Count));
        for (int i = 0; i < _colors.Count && i < _cards.Count; i++)
        {
            _cards[i].Color = _colors[i].Color;
            _cards[i].Sprite = _colors[i].Sprite;
        }

        void Add(Color color, int count, Sprite? face)
        {
            // Skipped rarities take no card, so the colours fill the fan from its first card on.
            if (count > 0)
                _colors.Add(new RarityCount(color, count, face));
        }
    }

    public void ShowOnlyVerticalCard(Color color, Sprite? sprite)
    {
        ShowCards(0);
        _verticalCard.Color = color;
        _verticalCard.Sprite = sprite;
        _verticalCard.SceneObject.SetActive(true);
    }

    public void ShowCards(int count)
    {
        for (int i = 0; i < _cards.Count; i++)
            _cards[i].SceneObject.SetActive(i < count);
    }

    public void ColorAllCards(Color color, Sprite? sprite)
    {
        foreach (Image card in _cards)
        {
            card.Color = color;
            card.Sprite = sprite;
        }
    }
}
