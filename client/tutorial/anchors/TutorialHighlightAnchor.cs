namespace Zorvik.Kivo.Tutorial;

/// <summary>Marks a control that tutorials can highlight.</summary>
public sealed class TutorialHighlightAnchor : Component
{
    [Authored]
    internal TutorialHighlightAnchorType _type;

    public TutorialHighlightAnchorType AnchorType => _type;

    /// <summary>Hides the image, which only shows the anchor while a screen is being edited.</summary>
    protected override void OnFirstFrame()
    {
        if (GetComponent<Image>() is { } image)
            image.Enabled = false;
    }
}
