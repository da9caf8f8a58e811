using Zorvik.Assets.Ui;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.Assets.Tutorial;

/// <summary>Marks objects that tutorials can point at.</summary>
internal static class TutorialAnchors
{
    /// <param name="screen">The screen that contains the target. It keeps a list of its marks.</param>
    public static void Mark(Component screen, Component target, TutorialHighlightAnchorType type)
    {
        TutorialHighlightAnchorList list = screen.GetComponent<TutorialHighlightAnchorList>()
            ?? screen.SceneObject.AddComponent<TutorialHighlightAnchorList>();
        UiRect place = UiKit.Box(target, "Mark").OutsideLayout().Fill();
        var anchor = place.SceneObject.AddComponent<TutorialHighlightAnchor>();
        anchor._type = type;
        (list._anchorList ??= []).Add(anchor);
    }
}
