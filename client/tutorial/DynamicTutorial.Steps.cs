using MessageBoard;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Tutorial;

// What steps do when they are displayed. Most steps do nothing if their menu screen is missing.
public partial class DynamicTutorial
{
    private const string TestDialog = "TUTORIAL_TESTDIALOG";

    private static UIMainMenu? Menu => Common.MainMenu.MainMenu.Current?.UIMainMenu;

    protected void OnStepDisplayed(TutorialSequenceStep step)
    {
        step.StepDisplayedEvent -= OnStepDisplayed;
        switch (step.StepType)
        {
            case TutorialStepType.Dialog:
                // Without a dialog, the player can't end this step, so end it here.
                ConfirmDialogData? dialog = ConfirmDialogManager.TryGetInstance?.QueueDialog(
                    TestDialog,
                    _ => step.ValidateStep(),
                    removeCloseButton: true,
                    removeDefaultButton: false,
                    shouldCloseMessageBoardAfterClick: true
                );
                if (dialog is null)
                    step.ValidateStep();
                break;
            case TutorialStepType.CustomPanel:
                if (step.ValidationCondition is not { Validated: true })
                    Manager.StartRoutine(step.LoadCustomPanelTemplateAsync(InstantiateCustomPanel));
                break;
            case TutorialStepType.OpenMenuPage:
                MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(step.PageToOpen);
                break;
            case TutorialStepType.OpenResearchTab:
                Menu?.RndPanel?.OpenInventory(RnDInventoryFilter.Cost);
                break;
            case TutorialStepType.FastTrackBlueprint:
                Manager.FreeFastTrackBlueprint();
                break;
            case TutorialStepType.AutoUpgradePart:
                Manager.FreeUpgradePart();
                break;
            case TutorialStepType.OpenUpgradePanel:
                // Without a part to upgrade there is nothing to show.
                if (!Manager.OpenUpgradePart())
                    CompleteSequence();
                break;
            case TutorialStepType.TriggerLeagueProgAnimation:
                Menu?.LeagueInfosPanel?.PlayLeaguePresentation(step.ValidateStep);
                break;
            case TutorialStepType.RegisterPopupBackButton:
                if (Menu?.LeagueInfosPanel is not { } leagues)
                    return;
                BackButton.TryGetInstance?.RegisterUser(leagues);
                break;
            case TutorialStepType.OpenPlayerPanel:
                Menu?.Header?.PlayerPanel?.Show();
                break;
            case TutorialStepType.StartRace:
                Manager.LaunchNextOnBoardingTutorial();
                break;
            case TutorialStepType.PushBackButton:
                BackButton.TryGetInstance?.PerformBack();
                break;
            case TutorialStepType.OpenSettingsMenu:
                Menu?.MenuOptionPanel?.ShowSettingsPanel();
                break;
            case TutorialStepType.OpenAssistsSettingsTab:
                Menu?.MenuOptionPanel?.SettingsMenuPanel?.ShowAssistPanel();
                break;
            case TutorialStepType.LoadPopup:
                // The popup is still loading. InstantiatePopupWidget calls BindPopupValidation afterwards.
                Manager.StartRoutine(step.LoadWidgetTemplateAsync(InstantiatePopupWidget));
                return;
            case TutorialStepType.ShowPopup:
                PopupManager.TryGetInstance?.ShowPopup(step.PopupType);
                break;
            case TutorialStepType.HideCustomPanel:
                if (FindStep(step.TutorialStepUniqueID)?.CustomPanel is { } panel && panel != null)
                    panel.DestroyCustomTemplate();
                break;
            case TutorialStepType.OpenMenuPanel:
                OpenMenuPanel(step.PageToOpen);
                break;
            case TutorialStepType.ShowMenuWidgets:
                ShowMenuWidgets(step);
                break;
            case TutorialStepType.ToggleUIIndicator:
                Manager.TriggerSwitchIndicator(step.IndicatorType);
                break;
        }
        BindPopupValidation(step, null);
    }

    private static void OpenMenuPanel(MainMenuPage page)
    {
        if (Menu is not { } menu)
            return;
        switch (page)
        {
            case MainMenuPage.PlayerStats:
                menu.Header?.PlayerPanel?.Show();
                break;
            case MainMenuPage.GameOptions:
                menu.MenuOptionPanel?.ShowSettingsPanel();
                break;
            case MainMenuPage.AssistsSettings:
                menu.MenuOptionPanel?.SettingsMenuPanel?.ShowAssistPanel();
                break;
            case MainMenuPage.RndInventory:
                menu.RndPanel?.OpenInventory(RnDInventoryFilter.Cost);
                break;
            case MainMenuPage.LeagueInfos:
                menu.LeagueInfosPanel?.ShowLeagueProgressionPanelTuto();
                break;
        }
    }

    private static void ShowMenuWidgets(TutorialSequenceStep step)
    {
        if (Menu is not { } menu)
            return;
        if (step.ShowHeaderWidget)
        {
            menu.Header?.Lock();
            menu.ShowHeader();
        }
        else
        {
            menu.Header?.Unlock();
            menu.HideHeader();
        }
        if (step.ShowNavigationWidget)
            menu.ShowNavigator();
        else
            menu.HideNavigator();
        if (step.ShowBackButton)
            BackButton.TryGetInstance?.ShowButton();
        else
            BackButton.TryGetInstance?.HideButton();
    }

    private static void InstantiateCustomPanel(TutorialCustomPanel template, TutorialSequenceStep step)
    {
        // The step may have ended while its panel was loading.
        if (step.State != TutorialState.Active || Manager.TutorialCanvas is not { } canvas)
            return;
        TutorialCustomPanel panel = EngineObject.Clone(template.SceneObject).GetComponent<TutorialCustomPanel>()!;
        step.CustomPanel = panel;
        panel.Transform.SetParent(canvas.Transform, keepWorldPlace: false);
        panel.InitTutorial(step);
        // Some panels end their step if they aren't needed.
        if (panel != null && step.State == TutorialState.Active)
            panel!.Show();
    }

    private static void InstantiatePopupWidget(PopupWidget template, TutorialSequenceStep step)
    {
        if (PopupManager.TryGetInstance is not { } popups)
            return;
        PopupWidget popup = EngineObject.Clone(template.SceneObject).GetComponent<PopupWidget>()!;
        popup.Transform.SetParent(popups.Transform, keepWorldPlace: false);
        BindPopupValidation(step, popup);
        popup.Show();
    }

    private static void BindPopupValidation(TutorialSequenceStep step, PopupWidget? popup)
    {
        if (step.ValidationCondition is null || step.ValidationConditionType != TutorialConditionType.OnPopupHidden)
            return;
        if ((popup ?? PopupManager.TryGetInstance?.CurrentPopupWidget) is { } shown)
            shown.HidePopupEvent += step.ValidateStep;
    }
}
