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
    [Authored] internal string customPanelPath = "";
    [Authored] internal string textKey = "";

    /// <summary>
    /// The texts of a panel that shows several. A panel with a single text shows the first of them, or <see cref="textKey"/> if the list is empty.
    /// </summary>
    [Authored] internal List<string> textKeys = [];
    [Authored] internal TutorialTextAlignType textAlign;
    [Authored] internal TutorialHighlightAnchorType highlightTypeKey;
    [Authored(Optional = true)] internal TutorialGesture? gesture;

    public string CustomPanelPath => customPanelPath;
    public string TextKey => textKey;
    public IReadOnlyList<string> TextKeys => textKeys;
    public TutorialTextAlignType TextAlign => textAlign;
    public TutorialHighlightAnchorType HighlightTypeKey => highlightTypeKey;
    public TutorialGesture? Gesture => gesture != null ? gesture : null;
}

/// <summary>Data for the dialog of a step. It is only stored, because the dialog has a text of its own.</summary>
[Storable]
public sealed class DialogData
{
    [Authored] internal string dialogTitle = ""; // Stored; nothing reads it.
}
