/*
 * Shows a changing list of hints from a pool of reusable items and slides the whole group in and
 * out. SetNewTextList copies the new hints and has UpdateUI switch the items off, then fill them
 * again through Add and GetFreeItem. An inactive item counts as free, so the active state is the
 * pool's only bookkeeping. Show and Hide only move the group and leave its hints alone.
 */
using static HelpBarSettings;

namespace Zorvik.UI;

/// <summary>The hints in one corner of the screen, which slide in and out.</summary>
public sealed class UIHelpBarSubMenu : Component
{
    [Authored]
    internal HelpBarPos _helpBarPos;

    [Authored]
    internal UIHelpBarItem _itemTemplate = null!;

    [Authored]
    internal UiRect _textContainer = null!;

    /// <summary>Slides the hints in and out. The end position is beyond the edge of the screen.</summary>
    [Authored]
    internal RectTranslatorAdvanced _slide = null!;

    [Authored]
    internal Image? _background;

    private readonly List<UIHelpBarItem> _items = [];
    private readonly List<HelpBarHint> _currentTextList = [];
    private bool _isFirstShow = true;
    private Action? _hidden;

    /// <summary>Raised when the hints have slid out, and also when they have slid in.</summary>
    public event Action Hidden
    {
        add => _hidden += value;
        remove => _hidden -= value;
    }

    public HelpBarPos HelpBarPos => _helpBarPos;

    public bool IsHidden() => _slide.IsStateEnd();

    public void Show()
    {
        // The first time, the hints are put at the hidden end position, so that PlayBack has the
        // whole way from the end to the start to run.
        if (_isFirstShow)
            _slide.ForceEndPosition();
        _isFirstShow = false;
        _slide.PlayBack();
    }

    public void Hide() => _slide.Play();

    public void EnableBackground(bool enable)
    {
        if (_background != null)
            _background.Enabled = enable;
    }

    public void SetNewTextList(List<HelpBarHint> texts)
    {
        // HelpBarHint is a record, so hints with equal text, action and picture flag count as the
        // same, and an unchanged list causes no rebuild.
        if (_currentTextList.SequenceEqual(texts))
            return;
        _currentTextList.Clear();
        _currentTextList.AddRange(texts);
        SceneObject.SetActive(true);
        UpdateUI();
    }

    public void UpdateUI()
    {
        DisableItems();
        foreach (HelpBarHint hint in _currentTextList)
            Add(hint);
    }

    public void Add(HelpBarHint hint)
    {
        if (hint.Text.Length > 0)
            GetFreeItem().Initialize(hint);
    }

    public UIHelpBarItem GetFreeItem()
    {
        // The item stays free until Initialize activates it, so initialize it before asking for
        // another one.
        if (_items.Find(static item => !item.SceneObject.ActiveSelf) is { } free)
            return free;
        UIHelpBarItem made = Clone(_itemTemplate, _textContainer);
        _items.Add(made);
        return made;
    }

    public void Clear()
    {
        DisableItems();
        _currentTextList.Clear();
    }

    public void DisableItems()
    {
        foreach (UIHelpBarItem item in _items)
            item.SceneObject.SetActive(false);
    }

    public void DestroyItems()
    {
        foreach (UIHelpBarItem item in _items)
            Destroy(item.SceneObject);
        _items.Clear();
    }

    protected override void OnWake() => _slide.AnimFinished += OnSlideFinished;

    protected override void OnDestroy()
    {
        _slide.AnimFinished -= OnSlideFinished;
        DestroyItems();
        _currentTextList.Clear();
        _hidden = null;
    }

    private void OnSlideFinished(bool isForward)
    {
        if (Enabled)
            _hidden?.Invoke();
    }
}
