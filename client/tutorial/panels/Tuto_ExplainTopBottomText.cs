using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Shows a text at the top and a text at the bottom. Both stay until another step removes them.</summary>
public sealed class Tuto_ExplainTopBottomText : TutorialCustomPanel
{
    [Authored]
    internal SceneObject _headerSceneObject = null!;

    [Authored]
    internal SceneObject _footerSceneObject = null!;

    [Authored]
    internal LocalizedRichText _headerText = null!;

    [Authored]
    internal LocalizedRichText _footerText = null!;

    [Authored]
    internal CanvasGroup _group = null!;

    /// <summary>The frame around the control that the texts explain. Only shown while the control is visible.</summary>
    [Authored]
    internal UiRect? _frame;

    /// <summary>Whether to select the control when it appears. For texts that ask the player to press it.</summary>
    [Authored]
    internal bool _takesFocus;

    private bool _hasTakenFocus;

    public override void Show()
    {
        if (PanelData.TextKeys is [var header, var footer, ..])
        {
            Fill(_headerSceneObject, _headerText, header);
            Fill(_footerSceneObject, _footerText, footer);
        }
        base.Show();
    }

    /// <summary>
    /// Whether to hide the texts: while the game is paused, while the player drives the wrong way, or while a window or panel covers the main menu. A
    /// panel that covers the menu also hides the menu's header.
    /// </summary>
    private static bool ShouldHide
    {
        get
        {
            if (GameManager.TryGetInstance?.IsPaused() == true)
                return true;
            if (TutorialManager.TryGetInstance?.DrivenCar is { } car)
                return car.RacingLineAnalyzer is { IsOnWrongWay: true };
            return MenuContext.MenuContextManager.GetLastContext()?.Handler
                is not UIMainMenu { Header.SceneObject.ActiveInHierarchy: true };
        }
    }

    /// <summary>Hides the texts when necessary, and places the frame around the control.</summary>
    protected override void OnFrame()
    {
        _group.Alpha = ShouldHide ? 0f : 1f;
        if (_frame == null || TutorialStep is null)
            return;
        Vector2 middle = Vector2.Zero;
        Vector2 size = Vector2.Zero;
        TutorialHighlightAnchor? anchor = FindAnchor(PanelData.HighlightTypeKey);
        bool isInSight = anchor is { SceneObject.ActiveInHierarchy: true } && TryMeasure(anchor, out middle, out size);
        _frame.SceneObject.SetActive(isInSight);
        if (isInSight)
            _frame.Set(new Vector2(0f, 1f), new Vector2(0f, 1f), middle with { Y = -middle.Y }, size);
        if (!isInSight)
            _hasTakenFocus = false;
        else if (_takesFocus && !_hasTakenFocus)
            TakeFocus(anchor!);
    }

    public override void OnStepValidated(TutorialSequenceStep step) { }

    /// <summary>Selects the control, unless a window is open over the menu.</summary>
    private void TakeFocus(TutorialHighlightAnchor anchor)
    {
        if (
            MenuContext.MenuContextManager.GetLastContext()?.Handler is not UIMainMenu menu
            || anchor.GetComponentInParent<Selectable>() is not { } control
            || !control.IsInteractable()
        )
            return;
        _hasTakenFocus = true;
        menu.SetCurrentSelectable(control.SceneObject);
    }

    private static TutorialHighlightAnchor? FindAnchor(TutorialHighlightAnchorType type)
    {
        for (int i = 0; type != TutorialHighlightAnchorType.NONE && i < TutorialHighlightAnchorList.Active.Count; i++)
            if (TutorialHighlightAnchorList.Active[i].GetHighlightAnchor(type) is { } anchor)
                return anchor;
        return null;
    }

    private static void Fill(SceneObject place, LocalizedRichText text, string key)
    {
        if (key.Length == 0)
            place.SetActive(false);
        else if (!text.SetUniqueId(key))
            text.SceneObject.SetActive(false);
    }
}
