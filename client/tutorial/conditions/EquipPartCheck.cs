/*
 * Creates and runs the condition for an equipped part. Registration first counts the used slots in
 * the profile; if there are none, it waits for the deck change event of the inventory panel. Both
 * ways end in Latch.
 */
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Tutorial;

public sealed class EquipPartCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.EquipPart;
    protected override string AssetName => nameof(EquipPartCheck);

    public override TutorialCondition CreateTutorialCondition() => new EquipPartCheck();
}

/// <summary>Met when the car has one of the player's parts, even if it was equipped earlier.</summary>
public sealed class EquipPartCheck() : TutorialCondition(TutorialConditionType.EquipPart)
{
    private RndInventoryPanel? _observedPanel;

    public override void RegisterCondition()
    {
        if (RnDHelpers.GetRnDProfile() is { } profile && RnDHelpers.ComputeUsedSlots(profile) > 0)
            Latch();
        else if (TutorialManager.HasInstance && Common.MainMenu.MainMenu.Current?.UIMainMenu?.RndPanel is { } research)
        {
            // The panel is remembered so that Delete unsubscribes from this very instance, even if
            // the menu has been replaced since.
            _observedPanel = research.InventoryPanel;
            _observedPanel.DeckChangedEvent += OnDeckChanged;
        }
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (_observedPanel != null)
            _observedPanel.DeckChangedEvent -= OnDeckChanged;
        _observedPanel = null;
    }

    /// <summary>
    /// No used slot was found at registration, so the first change counts as equipping, without
    /// another look at the profile.
    /// </summary>
    private void OnDeckChanged(PerformanceSlot slot) => Latch();
}
