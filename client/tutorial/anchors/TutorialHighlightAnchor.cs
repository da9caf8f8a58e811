namespace Zorvik.Kivo.Tutorial;

/// <summary>Marks a part of a screen that lessons can point at.</summary>
public sealed class TutorialHighlightAnchor : Component
{
    [Authored] internal TutorialHighlightAnchorType _type;

    public TutorialHighlightAnchorType AnchorType => _type;

    /// <summary>What makes it visible while a screen is made isn't for players.</summary>
    protected override void OnFirstFrame()
    {
        if (GetComponent<Image>() is { } image) image.Enabled = false;
    }
}
