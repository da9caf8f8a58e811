namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>The player's research: parts, and the decks that are made of them. Deck -1 is the one in use.</summary>
public interface IRnDProfile
{
    /// <summary>The car with the deck's parts, but for the legendary ones.</summary>
    RuntimePerformanceStats ComputeTotalPerformanceStats(int deckIndex);

    /// <summary>What the deck's legendary parts add.</summary>
    RuntimePerformanceStats ComputeLegendariesPerformanceStats(int deckIndex);

    void SelectDeck(int deckIndex);
}
