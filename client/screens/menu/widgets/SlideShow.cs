namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows one of several pages, with buttons for the previous and the next page. The game's content doesn't use this class.</summary>
public class SlideShow : PopupWidget
{
    /// <summary>Parent of the dots.</summary>
    [Authored]
    internal ToggleGroup _toggleGroup = null!;

    [Authored]
    internal Button _nextButton = null!;

    [Authored]
    internal Button _previousButton = null!;

    /// <summary>Whether pressing a dot opens its page.</summary>
    [Authored]
    internal bool _dotsInteractable;

    /// <summary>Template of the dots.</summary>
    [Authored]
    internal Toggle _dotAppearance = null!;

    private readonly List<Toggle> _displayToggles = [];
    private int _nbPages;

    public int CurrentSlide { get; private set; }

    /// <summary>Called when a page is shown, including the first one.</summary>
    public Action? OnSlideChanged { get; set; }

    /// <summary>Recreates the dots without changing the page.</summary>
    public void InitializeSlideShow(int nbPages)
    {
        _nbPages = nbPages;
        foreach (Toggle dot in _displayToggles)
            Destroy(dot.SceneObject);
        _displayToggles.Clear();
        OnSlideChanged -= SlideChangedTrigger;
        OnSlideChanged += SlideChangedTrigger;
        for (int i = 0; i < nbPages; i++)
            _displayToggles.Add(MakeDot());
        _toggleGroup.AllowsNone = false;
        Attach(_nextButton, ShowNextSlide);
        Attach(_previousButton, ShowPreviousSlide);
    }

    public override void Show()
    {
        base.Show();
        OnSlideChanged?.Invoke();
        SetCurrentSlide();
    }

    // The buttons are disabled at either end.

    public virtual void ShowPreviousSlide() => GoTo(CurrentSlide - 1);

    public virtual void ShowNextSlide() => GoTo(CurrentSlide + 1);

    public virtual void OnToggleChange(bool isOn)
    {
        if (!isOn)
            return;
        int index = _displayToggles.FindLastIndex(static dot => dot.IsOn);
        if (index != CurrentSlide)
            GoTo(index);
    }

    public virtual void InitSlide(int index) => CurrentSlide = index;

    /// <summary>Override to show the current page.</summary>
    public virtual void SetCurrentSlide() { }

    public virtual void SlideChangedTrigger()
    {
        _previousButton.Interactable = CurrentSlide > 0;
        _nextButton.Interactable = CurrentSlide < _nbPages - 1;
        if (CurrentSlide < _displayToggles.Count)
            _displayToggles[CurrentSlide].IsOn = true;
    }

    protected override void OnDestroy()
    {
        OnSlideChanged = null;
        _displayToggles.Clear();
        base.OnDestroy();
    }

    private static void Attach(Button button, Action pressed)
    {
        button.Clicked.RemoveListener(pressed);
        button.Clicked.AddListener(pressed);
    }

    private void GoTo(int index)
    {
        InitSlide(index);
        OnSlideChanged?.Invoke();
        SetCurrentSlide();
    }

    private Toggle MakeDot()
    {
        Toggle dot = Clone(_dotAppearance, _toggleGroup.Transform);
        dot.SceneObject.SetActive(true);
        dot.SetWithoutNotify(false);
        dot.Group = _toggleGroup;
        dot.Interactable = _dotsInteractable;
        if (_dotsInteractable)
            dot.ValueChanged.AddListener(OnToggleChange);
        return dot;
    }
}
