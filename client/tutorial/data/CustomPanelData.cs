namespace Zorvik.Kivo.Tutorial;

/// <summary>Position of a panel's text.</summary>
public enum TutorialTextAlignType
{
    Center = 0,
    Left = 1,
    Right = 2,
    Top = 3,
    Bottom = 4,
}

/// <summary>Content of a step's panel.</summary>
[Storable]
public sealed class CustomPanelData
{
    /// <summary>Path of the panel's template. Without one the step has no panel.</summary>
    [Authored]
    internal string customPanelPath = "";

    [Authored]
    internal string textKey = "";

    /// <summary>The panel's texts. A single text may be in <see cref="textKey"/> instead.</summary>
    [Authored]
    internal List<string> textKeys = [];

    [Authored]
    internal TutorialTextAlignType textAlign;

    [Authored]
    internal TutorialHighlightAnchorType highlightTypeKey;

    [Authored]
    internal TutorialGesture? gesture;

    public string CustomPanelPath => customPanelPath;
    public string TextKey => textKey;
    public IReadOnlyList<string> TextKeys => textKeys;
    public TutorialTextAlignType TextAlign => textAlign;
    public TutorialHighlightAnchorType HighlightTypeKey => highlightTypeKey;
    public TutorialGesture? Gesture => gesture.Alive;
}

/// <summary>Stored data for the dialog of a step.</summary>
[Storable]
public sealed class DialogData
{
    [Authored]
    internal string dialogTitle = ""; // Stored; nothing reads it.
}
