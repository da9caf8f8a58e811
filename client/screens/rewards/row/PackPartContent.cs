using System.Globalization;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.UI;

/// <summary>Number of cards of each rarity in a pack.</summary>
public sealed class PackPartContent : RnDUIComponent
{
    // From left to right.
    [Authored]
    internal SceneObject[] _cardsGo = [];

    [Authored]
    internal Image[] _cardsBackground = [];

    [Authored]
    internal Label[] _cardsText = [];

    public void SetCardRepartition(int regularCount, int rareCount, int epicCount, int legendaryCount)
    {
        foreach (SceneObject card in _cardsGo)
            card.SetActive(false);
        int[] counts = [regularCount, rareCount, epicCount, legendaryCount];
        int places = Math.Min(_cardsGo.Length, Math.Min(_cardsBackground.Length, _cardsText.Length));
        int used = 0;
        for (int rarity = 0; rarity < counts.Length && used < places; rarity++)
        {
            if (counts[rarity] <= 0)
                continue;
            _cardsGo[used].SetActive(true);
            if (_palette is { } colors)
                _cardsBackground[used].Color = colors.GetRarityColor((PartRarity)rarity);
            _cardsText[used++].Text = $"x{counts[rarity].ToString(CultureInfo.InvariantCulture)}";
        }
        if (used == 0)
            return;
        float smallest = _cardsText.Take(used).Min(static text => text.FontSize);
        foreach (Label text in _cardsText)
            text.FontSize = smallest;
    }
}
