/*
 * Waits in two stages for a blueprint's research to reach a configured state. Subscribe first
 * makes sure the profile is up to date, since the slot test depends on it. OnProfileUpdated then
 * either latches because the first slot is empty or starts listening to research changes, and
 * OnResearchChanged latches on a suitable event.
 */
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Tutorial;

public sealed class ResearchBlueprintCheckData : TutorialConditionData
{
    [Authored]
    internal ResearchSlotEventType _researchState = ResearchSlotEventType.ResearchStarted;

    public override TutorialConditionType ConditionType => TutorialConditionType.ResearchBlueprint;
    protected override string AssetName => nameof(ResearchBlueprintCheck);

    public override TutorialCondition CreateTutorialCondition()
    {
        var made = new ResearchBlueprintCheck();
        made.SetEventType(_researchState);
        return made;
    }
}

/// <summary>
/// Met when a blueprint's research reaches the given state. Also met if the first research slot is empty, because the player has then already
/// collected the parts from the first duel's blueprint.
/// </summary>
public sealed class ResearchBlueprintCheck() : MenuCondition(TutorialConditionType.ResearchBlueprint)
{
    private ResearchSlotEventType _researchState = ResearchSlotEventType.ResearchStarted;
    /// <summary>
    /// The menu whose profile event is attached, kept so that the handler is removed from that same
    /// menu. Null when not waiting for a profile.
    /// </summary>
    private Common.MainMenu.MainMenu? _observedMenu;

    public void SetEventType(ResearchSlotEventType state) => _researchState = state;

    /// <summary>Waits for the latest profile, and then for the blueprint.</summary>
    protected override void Subscribe(Common.MainMenu.MainMenu menu)
    {
        if (menu.ProfileUpdated)
        {
            OnProfileUpdated();
            return;
        }
        _observedMenu = menu;
        menu.PlayerProfileUpdated += OnProfileUpdated;
    }

    /// <summary>
    /// Covers both stages, as the condition may be deleted during either one.
    /// </summary>
    protected override void Unsubscribe()
    {
        ClearMenu();
        ResearchSlot.ResearchChangedEvent -= OnResearchChanged;
    }

    private void OnProfileUpdated()
    {
        Log("Player profile Updated !");
        // Detaching first keeps a later profile update from running this again and adding a second
        // research handler.
        ClearMenu();
        // Without a tutorial manager the comparison is false, and the condition goes on to listen.
        if (TutorialManager.TryGetInstance?.IsFirstSlotEmpty() == true)
        {
            LogWarning(" Game mode Started - First slot available, Auto validate tutorial");
            Latch();
            return;
        }
        Log("Registered!");
        ResearchSlot.ResearchChangedEvent += OnResearchChanged;
    }

    private void OnResearchChanged(ResearchSlotEventType change, ResearchSlot slot)
    {
        // Compares by enum order, so a state after the configured one also counts. Reordering
        // ResearchSlotEventType would change which events pass.
        if (change < _researchState)
            return;
        ResearchSlot.ResearchChangedEvent -= OnResearchChanged;
        Latch();
    }

    private void ClearMenu()
    {
        if (_observedMenu != null)
            _observedMenu.PlayerProfileUpdated -= OnProfileUpdated;
        _observedMenu = null;
    }
}
