using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>
/// Keeps a newcomer's first research simple: on its page he finds nothing but what he needs. Who knows it already, goes elsewhere or drives is
/// free, and isn't taught again.
/// </summary>
public sealed class FirstTimeResearchRuntime : DynamicTutorialRuntime
{
    private static readonly MainMenuPage[] _openPages = [MainMenuPage.Duel, MainMenuPage.RnD];

    private UIMainMenu? _uiMainMenu;
    private RnDMenu? _researchPanel;
    private bool _isOnPage;

    private static bool IsKnown => !TutorialManager.IsPlayerInTutorialLeague() || RnDHelpers.ComputeUsedSlots(RnDHelpers.GetRnDProfile()) > 0;

    public override void StartRuntime(DynamicTutorial? tutorial)
    {
        base.StartRuntime(tutorial);
        if (tutorial is null) return;
        tutorial.TutorialCompletedEvent += End;
        TutorialManager.Instance.GameModeStartedEvent += OnGameModeStarted;
        if (GameManager.TryGetInstance?.CurrentGameMode is Common.MainMenu.MainMenu menu) Enter(menu);
    }

    protected override void OnDestroy()
    {
        if (DynamicTutorial is { } tutorial) tutorial.TutorialCompletedEvent -= End;
        if (TutorialManager.TryGetInstance is { } manager) manager.GameModeStartedEvent -= OnGameModeStarted;
        ForgetEvents();
        UnlockAll();
        base.OnDestroy();
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is Common.MainMenu.MainMenu menu) Enter(menu);
        else Leave();
    }

    private void Enter(Common.MainMenu.MainMenu menu)
    {
        if (IsKnown)
        {
            Leave();
            return;
        }
        ForgetEvents();
        (_uiMainMenu, _researchPanel, _isOnPage) = (menu.UIMainMenu, menu.UIMainMenu?.RndPanel, false);
        RegisterEvents();
    }

    private void RegisterEvents()
    {
        if (_researchPanel is not { } research) return;
        research.InventoryTabOpenedEvent += OnFirstInventoryTabOpened;
        research.InventoryPanel.DeckChangedEvent += TutorialManager.Instance.FirePartEquippedEvents;
        TutorialManager.Instance.EquipPartEvent += OnFirstPartEquipped;
        if (MainMenuNavigator.TryGetInstance is { } pages) pages.ChangeFocusEvent += OnPageChanged;
    }

    private void ForgetEvents()
    {
        if (_researchPanel != null)
        {
            _researchPanel!.InventoryTabOpenedEvent -= OnFirstInventoryTabOpened;
            if (TutorialManager.TryGetInstance is { } listener) _researchPanel.InventoryPanel.DeckChangedEvent -= listener.FirePartEquippedEvents;
        }
        if (TutorialManager.TryGetInstance is { } manager) manager.EquipPartEvent -= OnFirstPartEquipped;
        if (MainMenuNavigator.TryGetInstance is { } pages) pages.ChangeFocusEvent -= OnPageChanged;
    }

    private void OnPageChanged(MainMenuNavigatorButton? button)
    {
        if (button?.Page == MainMenuPage.RnD)
        {
            _isOnPage = true;
            _uiMainMenu?.Header?.Lock();
            MainMenuNavigator.Instance.LockAllPagesExcept(_openPages);
        }
        else if (_isOnPage || button?.Page != MainMenuPage.Duel) Leave();
    }

    private void OnFirstInventoryTabOpened(RnDInventoryFilter filter)
    {
        if (!TutorialManager.IsPlayerInTutorialLeague() || _researchPanel is not { } research) return;
        research.InventoryTabOpenedEvent -= OnFirstInventoryTabOpened;
        research.LockResearchScreen();
    }

    private void OnFirstPartEquipped(PerformanceSlot slot)
    {
        TutorialManager.Instance.EquipPartEvent -= OnFirstPartEquipped;
        UnlockAll();
    }

    /// <summary>What is left counts as learnt.</summary>
    private void Leave()
    {
        if (DynamicTutorial is not { State: TutorialState.Active } tutorial) return;
        foreach (TutorialSequenceStep step in tutorial.TutorialSequence)
            if (step.CustomPanel is { } panel && panel != null) panel.DestroyCustomTemplate();
        tutorial.CompleteSequence();
    }

    private void End() => Destroy(SceneObject);

    private void UnlockAll()
    {
        if (_uiMainMenu != null) _uiMainMenu!.Header?.Unlock();
        MainMenuNavigator.TryGetInstance?.UnlockAllPagesExcept(null);
        if (_researchPanel != null) _researchPanel!.UnlockResearchScreen();
    }
}
