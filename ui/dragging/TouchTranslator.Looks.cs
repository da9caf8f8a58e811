namespace Zorvik.UI;

// Sprites and objects that show the state.
public partial class TouchTranslator
{
    [Authored]
    internal Image? _swappingImage;

    [Authored]
    internal Sprite? _minSprite;

    [Authored]
    internal Sprite? _maxSprite;

    [Authored]
    internal Sprite? _minPressedSprite;

    [Authored]
    internal Sprite? _maxPressedSprite;

    [Authored]
    internal Sprite? _translatingSprite;

    /// <summary>Hidden while this control is at its minimum position.</summary>
    [Authored]
    internal List<SceneObject?> _inactiveObjectsWhenMin = [];

    public Image? SwappingImage
    {
        get => _swappingImage;
        set => _swappingImage = value;
    }

    public Sprite? MinSprite
    {
        get => _minSprite;
        set => Set(ref _minSprite, value);
    }

    public Sprite? MaxSprite
    {
        get => _maxSprite;
        set => Set(ref _maxSprite, value);
    }

    public Sprite? MinPressedSprite
    {
        get => _minPressedSprite;
        set => Set(ref _minPressedSprite, value);
    }

    public Sprite? MaxPressedSprite
    {
        get => _maxPressedSprite;
        set => Set(ref _maxPressedSprite, value);
    }

    public Sprite? TranslatingSprite
    {
        get => _translatingSprite;
        set => Set(ref _translatingSprite, value);
    }

    public List<SceneObject?> InactiveObjectsWhenMin => _inactiveObjectsWhenMin;

    private void _StateChanged(TranslatorState previous)
    {
        SwapImage();
        RefreshInactiveObjectsState();
        if (previous.IsAtMin() && !_currentState.IsAtMin())
            onLeavingMinState.Invoke();
        StateChanged?.Invoke(previous, _currentState);
    }

    private void SwapImage()
    {
        Sprite? sprite = _currentState switch
        {
            TranslatorState.Min => _minSprite,
            TranslatorState.Min_Pressed => _minPressedSprite,
            TranslatorState.Max => _maxSprite,
            TranslatorState.Max_Pressed => _maxPressedSprite,
            TranslatorState.Translating => _translatingSprite,
            _ => null,
        };
        if (sprite != null && _swappingImage != null)
            _swappingImage.Sprite = sprite;
    }

    private void RefreshInactiveObjectsState()
    {
        bool areShown = !_currentState.IsAtMin();
        foreach (SceneObject? part in _inactiveObjectsWhenMin)
            if (part != null && part.ActiveSelf != areShown)
                part.SetActive(areShown);
    }

    private void Set(ref Sprite? sprite, Sprite? value)
    {
        sprite = value;
        if (IsActiveAndEnabled)
            SwapImage();
    }
}
