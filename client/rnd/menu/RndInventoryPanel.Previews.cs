namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// Shows how the car's stats would change while a card is dragged over a slot.
public sealed partial class RndInventoryPanel
{
    /// <summary>Returns the car's current stats.</summary>
    private RuntimePerformanceStats ComputeDeckStats() => _profile?.ComputePerformanceStats(_profile.Deck) ?? default;

    /// <summary>Returns the stats that the car would have if the dragged part were dropped.</summary>
    /// <param name="there">The part with which it would be swapped. Null for an empty place.</param>
    internal RuntimePerformanceStats ComputeStatsAfter(PerformancePart carried, PerformancePart? there)
    {
        if (_profile is not { } profile)
            return default;
        bool isInDeck = IsPartInDeck(carried);
        // Moves within the deck don't change the stats.
        if (isInDeck && there is not null && IsPartInDeck(there))
            return ComputeDeckStats();
        (PerformancePart? leaving, PerformancePart? coming) = isInDeck ? (carried, there) : (there, carried);
        List<PerformanceSlot> after = [.. profile.Deck.Where(slot => leaving is null || slot.Part?.PartDescUID != leaving.PartDescUID)];
        if (coming is not null)
            after.Add(new PerformanceSlot(isLocked: false, coming));
        return profile.ComputePerformanceStats(after);
    }

    /// <summary>Previews the car's stats while a card is dragged over a slot of the deck.</summary>
    private void OnPartHoverDeck(
        bool hover,
        PerformancePartUI hoveringPart,
        PerformancePartUI? currentPart,
        PartSnapAuthorization authorization
    )
    {
        PerformancePart? carried = hover ? hoveringPart.Part : null;
        bool isNew = carried is not null && !IsPartInDeck(carried);
        Preview(isNew ? carried : null, currentPart?.Part);
        List<PerformancePartUI> cards = _deck.Parts;
        ResetStandardPartBonusStats(cards);
        if (carried is not { IsLegendary: true })
        {
            ShowLegendaryBonus(hoveringPart);
            return;
        }
        if (isNew)
        {
            // The card that the legendary part would replace gets no bonus from it.
            cards.RemoveAll(card => ReferenceEquals(card, currentPart));
            hoveringPart.BonusStat = RnDInventoryDeck.ComputeLegendaryPartBonusStats(
                cards,
                carried.CurrentStats,
                updateStandardParts: true
            );
            hoveringPart.UpdateLegendaryPartBonusStat();
        }
        else
        {
            foreach (PerformancePartUI card in cards)
                if (card.Part is { IsLegendary: true } legendary)
                    RnDInventoryDeck.ComputeLegendaryPartBonusStats(cards, legendary.CurrentStats, updateStandardParts: true);
        }
        ShowStandardPartsBonusStat(cards);
    }

    /// <summary>Previews the car's stats while a card is dragged out of the deck.</summary>
    private void OnPartHoverInventory(
        bool hover,
        PerformancePartUI hoveringPart,
        PerformancePartUI? currentPart,
        PartSnapAuthorization authorization
    ) => Preview(hover && hoveringPart.Part is { } part && IsPartInDeck(part) ? part : null, currentPart?.Part);

    /// <param name="carried">Null for the current stats.</param>
    private void Preview(PerformancePart? carried, PerformancePart? there)
    {
        RuntimePerformanceStats now = ComputeDeckStats();
        if (carried is null)
        {
            _stats.ApplyBonusStats(RuntimePerformanceStats.Zero(), additive: false, StatsPanel.ANIM_DURATION);
            _deckPreviewEvent.Alive?.Invoke(now);
            _researchPointsPanel.Refresh();
            return;
        }
        RuntimePerformanceStats after = ComputeStatsAfter(carried, there);
        _stats.ApplyBonusStats(after - now, additive: true, StatsPanel.ANIM_DURATION);
        _deckPreviewEvent.Alive?.Invoke(after);
        if (IsPartInDeck(carried))
            _researchPointsPanel.PreviewChange(there, carried);
        else
            _researchPointsPanel.PreviewChange(carried, there);
    }

    /// <summary>
    /// Hides the bonuses that other cards get from legendary parts. They are only shown while a legendary part is dragged over the deck.
    /// </summary>
    private static void ResetStandardPartBonusStats(List<PerformancePartUI> cards)
    {
        foreach (PerformancePartUI card in cards)
            if (card.Part is { IsLegendary: false })
                card.ResetBonusStats();
    }

    private static void ShowStandardPartsBonusStat(List<PerformancePartUI> cards)
    {
        foreach (PerformancePartUI card in cards)
            if (card.Part is { IsLegendary: false })
                card.ShowBonusStat();
    }

    private void ShowLegendaryBonus(PerformancePartUI card)
    {
        if (card.Part is not { IsLegendary: true } part)
            return;
        card.BonusStat = RnDInventoryDeck.ComputeLegendaryPartBonusStats(_deck.Parts, part.CurrentStats, updateStandardParts: false);
        card.UpdateLegendaryPartBonusStat();
    }
}
