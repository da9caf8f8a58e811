/// <summary>The overlay of a level's intro cinematic, with the button that skips it.</summary>
public sealed class UICameraIntroCommon : Component
{
    [Authored]
    internal Button _skipButton = null!;

    [Authored]
    internal CanvasGroup _mainCanvasGroup = null!;

    public Button SkipButton
    {
        get => _skipButton;
        set => _skipButton = value;
    }

    public CanvasGroup MainCanvasGroup
    {
        get => _mainCanvasGroup;
        set => _mainCanvasGroup = value;
    }
}
