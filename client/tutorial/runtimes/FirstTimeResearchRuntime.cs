using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>
/// Helps new players to equip their first part. If they leave the page without doing so, the tutorial starts again the next time the main menu opens.
/// </summary>
public sealed class FirstTimeResearchRuntime : DynamicTutorialRuntime
{
    private static readonly MainMenuPage[] _allowedPages = [MainMenuPage.Duel, MainMenuPage.RnD];

    private UIMainMenu? _uiMainMenu;
    private RnDMenu? _researchPanel;
    private bool _isOnPage;

    private static bool HasEquippedPart => RnDHelpers.ComputeUsedSlots(RnDHelpers.GetRnDProfile()) > 0;

    /// <summary>Whether the player can start research, collect its parts, or equip a part.</summary>
    private static bool CanStart
    {
        get
        {
            if (RnDHelpers.GetRnDProfile() is not { ResearchSlots: [var first, ..] } player)
                return false;
            if (first.IsWaiting() || first.IsResearchFinished())
                return true;
            return first.IsAvailable() && player.GenerateOwnedPartsList().Count > 0;
        }
    }

    public override void StartRuntime(DynamicTutorial? tutorial)
    {
        base.StartRuntime(tutorial);
        if (tutorial is null)
            return;
        tutorial.TutorialCompletedEvent += End;
        if (HasEquippedPart || !CanStart || Common.MainMenu.MainMenu.Current?.UIMainMenu is not { RndPanel: { } research } menu)
            StopTutorial();
        else
        {
            _uiMainMenu = menu;
            _researchPanel = research;
            RegisterEvents(research);
        }
    }

    protected override void OnDestroy()
    {
        if (DynamicTutorial is { } tutorial)
            tutorial.TutorialCompletedEvent -= End;
        UnsubscribeFromEvents();
        UnlockAll();
        base.OnDestroy();
    }

    private void RegisterEvents(RnDMenu research)
    {
        research.InventoryTabOpenedEvent += OnFirstInventoryTabOpened;
        research.InventoryPanel.DeckChangedEvent += TutorialManager.Instance.FirePartEquippedEvents;
        TutorialManager.Instance.EquipPartEvent += OnFirstPartEquipped;
        TutorialManager.Instance.GameModeStartedEvent += OnGameModeStarted;
        if (MainMenuNavigator.TryGetInstance is { } pages)
            pages.ChangeFocusEvent += OnPageChanged;
    }

    private void UnsubscribeFromEvents()
    {
        if (_researchPanel != null)
        {
            _researchPanel.InventoryTabOpenedEvent -= OnFirstInventoryTabOpened;
            if (TutorialManager.TryGetInstance is { } listener)
                _researchPanel.InventoryPanel.DeckChangedEvent -= listener.FirePartEquippedEvents;
        }
        if (PerformancePartUIManager.TryGetInstance is { } cards)
            cards.PickedPartChangedEvent -= OnPartPicked;
        if (TutorialManager.TryGetInstance is { } manager)
        {
            manager.EquipPartEvent -= OnFirstPartEquipped;
            manager.GameModeStartedEvent -= OnGameModeStarted;
        }
        if (MainMenuNavigator.TryGetInstance is { } pages)
            pages.ChangeFocusEvent -= OnPageChanged;
    }

    private void OnGameModeStarted(IGameMode mode) => StopTutorial();

    private void OnPageChanged(MainMenuNavigatorButton? button)
    {
        if (button?.Page == MainMenuPage.RnD)
        {
            _isOnPage = true;
            if (!TutorialManager.IsPlayerInTutorialLeague())
                return;
            _uiMainMenu?.Header?.Lock();
            MainMenuNavigator.Instance.LockAllPagesExcept(_allowedPages);
        }
        else if (_isOnPage || button?.Page != MainMenuPage.Duel)
            StopTutorial();
    }

    private void OnFirstInventoryTabOpened(RnDInventoryFilter filter)
    {
        if (_researchPanel is not { } research)
            return;
        research.InventoryTabOpenedEvent -= OnFirstInventoryTabOpened;
        PerformancePartUIManager.Instance.PickedPartChangedEvent += OnPartPicked;
        if (TutorialManager.IsPlayerInTutorialLeague())
            research.LockResearchScreen();
    }

    /// <summary>Selects the slot for the picked part, so that keyboard players only have to press again.</summary>
    private static void OnPartPicked(PerformancePartUI? card) => PerformancePartUIManager.Instance.SocketForPickedPart?.Select();

    private void OnFirstPartEquipped(PerformanceSlot slot)
    {
        TutorialManager.Instance.EquipPartEvent -= OnFirstPartEquipped;
        PerformancePartUIManager.Instance.PickedPartChangedEvent -= OnPartPicked;
        UnlockAll();
    }

    private void StopTutorial()
    {
        if (DynamicTutorial is not { State: TutorialState.Active } tutorial)
            return;
        if (HasEquippedPart)
        {
            tutorial.HidePanels();
            tutorial.CompleteSequence();
        }
        else
            TutorialManager.Instance.ResetTutorial(tutorial);
    }

    private void End() => Destroy(SceneObject);

    private void UnlockAll()
    {
        if (_uiMainMenu != null)
            _uiMainMenu.Header?.Unlock();
        MainMenuNavigator.TryGetInstance?.UnlockAllPagesExcept(null);
        if (_researchPanel != null)
            _researchPanel.UnlockResearchScreen();
    }
}
