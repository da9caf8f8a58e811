/*
 * Shows a selectable tab and reports presses to its owner through a callback. SetInfo must run
 * first, as it stores the id and callback and connects the button. A press then goes through
 * OnButtonClicked to PerformSelection, which notifies the owner and selects the tab. Nothing here
 * unselects other tabs, so the owner has to call Unselect on them.
 */
namespace Zorvik.Kivo.Leaderboards;

/// <summary>A tab for a rank, tier or league.</summary>
public class RankTabItem : Component
{
    [Authored]
    internal Label _rankText = null!;

    [Authored]
    internal Image _backgroundImage = null!;

    /// <summary>Active while the tab is selected.</summary>
    [Authored]
    internal SceneObject _selectionGroup = null!;

    [Authored]
    internal Button _button = null!;

    [Authored]
    internal Color _unselectedTextColor = new(0.84f, 0.84f, 0.84f);

    /// <summary>
    /// Stays -1 until SetInfo assigns an id.
    /// </summary>
    private int _id = -1;
    private Action<RankTabItem>? _selectionAction;

    public int Id => _id;
    public Label RankText => _rankText;

    public void SetInfo(int id, string rankText, Color backgroundColor, Action<RankTabItem>? SelectionAction)
    {
        _id = id;
        _selectionAction = SelectionAction;
        SetRankText(rankText);
        SetBackgroundColor(backgroundColor);
        // Removing the listener first keeps a single registration when SetInfo is called again for
        // a reused tab. Otherwise one press would invoke the callback several times.
        _button.Clicked.RemoveListener(OnButtonClicked);
        _button.Clicked.AddListener(OnButtonClicked);
    }

    public void SetRankText(string rankText) => _rankText.Text = rankText;

    public void SetBackgroundColor(Color color) => _backgroundImage.Color = color;

    /// <summary>Shows the tab as selected. It can't be pressed until it is unselected.</summary>
    public virtual void Select() => Show(isSelected: true, Color.White);

    public virtual void Unselect() => Show(isSelected: false, _unselectedTextColor);

    public void OnButtonClicked() => PerformSelection(silentSelect: false);

    /// <param name="silentSelect">Whether to select the tab without notifying the tab widget.</param>
    public void PerformSelection(bool silentSelect)
    {
        // The owner is notified before Select, so even if its callback unselects all tabs,
        // including this one, this tab ends up selected.
        if (!silentSelect)
            _selectionAction?.Invoke(this);
        Select();
    }

    protected override void OnDestroy()
    {
        // Drops the callback so that a destroyed tab no longer keeps its owner referenced.
        _selectionAction = null;
        _rankText = null!;
        _backgroundImage = null!;
        _selectionGroup = null!;
        _button = null!;
    }

    private void Show(bool isSelected, Color text)
    {
        _selectionGroup.SetActive(isSelected);
        // A selected tab ignores further presses, so the callback isn't repeated for a tab that is
        // already open.
        _button.Interactable = !isSelected;
        _rankText.Color = text;
    }
}
