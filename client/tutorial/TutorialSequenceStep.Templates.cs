/*
 * Loads the custom panel and the popup of a step and hands the found component to a callback. The
 * preload routines only fetch the bundle, while the load routines also look up the component and
 * call onLoaded, or HandleMissingPanel if there is none. Both kinds share one reference per
 * template, so a load continues from an earlier preload. ReleaseTemplates gives the references
 * back when the step is deleted.
 */
using System.Collections;
using Zorvik.Common;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Tutorial;

// Panels and popups are loaded from bundles, which stay open until the step is deleted.
public partial class TutorialSequenceStep
{
    private IAsyncRef? _panelAsyncRef;
    private IAsyncRef? _popupAsyncRef;

    public bool MustPreloadCustomPanelTemplate() => PanelData.CustomPanelPath.Length > 0;

    public bool MustPreloadWidgetTemplate() => PopupWidgetPath.Length > 0;

    public void PreloadTemplates()
    {
        // The step isn't a component, so the manager runs its routines. They aren't awaited here:
        // the method returns while the bundles may still be loading.
        if (MustPreloadCustomPanelTemplate())
            TutorialManager.Instance.StartRoutine(PreloadCustomPanelTemplateAsync());
        if (MustPreloadWidgetTemplate())
            TutorialManager.Instance.StartRoutine(PreloadWidgetTemplateAsync());
    }

    public IEnumerator PreloadCustomPanelTemplateAsync()
    {
        // An existing reference means that a load has already begun. This returns at once and
        // doesn't wait for it, unlike the popup version below.
        if (_panelAsyncRef is not null)
            yield break;
        _panelAsyncRef = new IAsyncRef { FilePath = PanelData.CustomPanelPath };
        yield return Load(_panelAsyncRef);
    }

    public IEnumerator PreloadWidgetTemplateAsync()
    {
        _popupAsyncRef ??= new IAsyncRef { FilePath = PopupWidgetPath };
        yield return Load(_popupAsyncRef);
    }

    public IEnumerator LoadCustomPanelTemplateAsync(Action<TutorialCustomPanel, TutorialSequenceStep> onLoaded)
    {
        // Reuses the reference of a preload, even one that is still loading, because Load waits
        // until the status is no longer Loading.
        _panelAsyncRef ??= new IAsyncRef { FilePath = PanelData.CustomPanelPath };
        yield return Load(_panelAsyncRef);
        if (Find<TutorialCustomPanel>(_panelAsyncRef) is { } panel)
            onLoaded(panel, this);
        else
            HandleMissingPanel($"Failed to load panel : {PanelData.CustomPanelPath}");
    }

    public IEnumerator LoadWidgetTemplateAsync(Action<PopupWidget, TutorialSequenceStep> onLoaded)
    {
        _popupAsyncRef ??= new IAsyncRef { FilePath = PopupWidgetPath };
        yield return Load(_popupAsyncRef);
        if (Find<PopupWidget>(_popupAsyncRef) is { } popup)
            onLoaded(popup, this);
        else
            HandleMissingPanel($"Failed to load popup: {PopupWidgetPath}");
    }

    /// <summary>Ends the step if only its missing panel or popup could have ended it.</summary>
    private void HandleMissingPanel(string error)
    {
        Logger.LogError(nameof(TutorialSequenceStep), error);
        if (
            _validationConditionType
            is TutorialConditionType.None
                or TutorialConditionType.UserAction
                or TutorialConditionType.OnPopupHidden
        )
            ValidateStep();
    }

    /// <summary>
    /// Loads a bundle. A component's routine can't wait for a routine of <see cref="RoutineManager"/>, so this method also waits until the bundle is
    /// no longer loading.
    /// </summary>
    private static IEnumerator Load(IAsyncRef reference)
    {
        yield return RoutineManager.Start(reference.LoadAsync());
        while (reference.Resource is { Status: AsyncResourceStatus.Loading })
            yield return null;
    }

    /// <summary>
    /// Gives null if the asset isn't available, isn't a scene object or lacks the component. The
    /// callers treat these cases alike, as a missing template.
    /// </summary>
    private static T? Find<T>(IAsyncRef? reference)
        where T : Component
    {
        return reference is not null && reference.TryGetCompiledAsset(out EngineObject? asset) && asset is SceneObject template
            ? template.GetComponent<T>()
            : null;
    }

    /// <summary>
    /// Clearing the fields makes a second call harmless and lets a later load create a new
    /// reference.
    /// </summary>
    private void ReleaseTemplates()
    {
        _panelAsyncRef?.Unref();
        _popupAsyncRef?.Unref();
        _panelAsyncRef = null;
        _popupAsyncRef = null;
    }
}
