using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Tutorial;

// What tutorials do on the research screens.
public sealed partial class TutorialManager
{
    private static RnDMenu? Research => Common.MainMenu.MainMenu.Current?.UIMainMenu?.RndPanel;

    public void FreeFastTrackBlueprint() => ResearchManagerUI.TryGetInstance?.TutorialFastTrackResearch();

    /// <summary>Opens the upgrade panel of the part in the first socket. Returns false if there is no part or it can't be upgraded yet.</summary>
    public bool OpenUpgradePart()
    {
        if (Research is not { Deck.Sockets: [{ PartUI.Part: { } part }, ..] } research || !part.IsUpgradable())
            return false;
        research.InventoryPanel.OpenUpgradePartPanel(0);
        return true;
    }

    /// <summary>
    /// Upgrades the displayed part for free if the player is in the tutorial league. Ends the loan of the tutorial car in any case.
    /// </summary>
    public bool FreeUpgradePart()
    {
        bool isDone = false;
        if (RnDUpgradeMenu.TryGetInstance is { } menu && IsPlayerInTutorialLeague())
        {
            menu.TutorialAutoUpgradePart();
            isDone = true;
        }
        else
            Logger.LogWarning(LogTag, "Can't upgrade part because there is no RnDUpgradeMenu in scene");
        CancelPlayerCarForTutorial();
        return isDone;
    }

    public bool IsFirstSlotEmpty()
    {
        if (ResearchManagerUI.TryGetInstance is { Slots: [var first, ..] })
            return first.IsAvailable();
        Logger.LogWarning(LogTag, "ResearchManagerUI does not reference Slots, can't consider non existing slot Empty");
        return false;
    }

    public void FirePartEquippedEvents(PerformanceSlot slot)
    {
        if (slot.Part is { } part && Research?.InventoryPanel.IsPartInDeck(part) == true)
            _equipPartEvent.Alive?.Invoke(slot);
    }
}
