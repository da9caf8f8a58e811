namespace Zorvik.UI;

/// <summary>Displays a dot for each page and highlights the current one.</summary>
public sealed class PageIndicator : Component
{
    [Authored]
    internal Image _indicatorTemplate = null!;

    [Authored]
    internal Sprite? _currentSprite;

    [Authored]
    internal Sprite? _otherSprite;

    [Authored]
    internal LayoutGroup? _indicatorsParentTransform;

    private readonly List<Image> _otherIndicators = [];
    private Image? _currentIndicator;
    private int _currentPage = -1;
    private int _pageCount;

    public Image IndicatorTemplate
    {
        get => _indicatorTemplate;
        set => _indicatorTemplate = value;
    }

    public Sprite? CurrentSprite
    {
        get => _currentSprite;
        set => _currentSprite = value;
    }

    public Sprite? OtherSprite
    {
        get => _otherSprite;
        set => _otherSprite = value;
    }

    public LayoutGroup? IndicatorsParentTransform
    {
        get => _indicatorsParentTransform;
        set => _indicatorsParentTransform = value;
    }

    public int CurrentPage
    {
        get => _currentPage;
        set => SetCurrentPage(value);
    }

    public int PageCount
    {
        get => _pageCount;
        set => SetPageCount(value);
    }

    public void SetPage(int currentPage, int pageCount)
    {
        SetPageCount(pageCount);
        SetCurrentPage(currentPage);
    }

    public void SetPageCount(int pageCount)
    {
        if (pageCount == _pageCount)
            return;
        MakeIndicators(pageCount);
        _pageCount = Math.Max(0, pageCount);
    }

    public void SetCurrentPage(int page)
    {
        if (page == _currentPage)
            return;
        _currentPage = page;
        _currentIndicator?.Transform.SiblingIndex = page;
    }

    /// <summary>Applies the page and the page count that were set before the indicator was active.</summary>
    protected override void OnWake()
    {
        MakeIndicators(Math.Max(1, _pageCount));
        if (_currentPage >= 0)
            _currentIndicator?.Transform.SiblingIndex = _currentPage;
    }

    private void MakeIndicators(int count)
    {
        _currentIndicator ??= Make(_currentSprite);
        count = Math.Max(0, count - 1);
        for (int i = _otherIndicators.Count - 1; i >= count; i--)
        {
            EngineObject.DestroyNow(_otherIndicators[i].SceneObject);
            _otherIndicators.RemoveAt(i);
        }
        while (_otherIndicators.Count < count)
            _otherIndicators.Add(Make(_otherSprite));
    }

    private Image Make(Sprite? sprite)
    {
        Image dot = EngineObject.Clone(
            _indicatorTemplate,
            _indicatorsParentTransform != null ? _indicatorsParentTransform.Transform : Transform
        );
        dot.Sprite = sprite;
        dot.SceneObject.SetActive(true);
        return dot;
    }
}
