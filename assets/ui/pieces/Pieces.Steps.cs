using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

public static partial class Pieces
{
    /// <summary>Adds a button that switches between options. Without texts, the game adds the options.</summary>
    public static MultiStateToggleButton Steps(this Component parent, params string[] texts)
    {
        Image ground = UiKit.Panel(parent, UiStyle.Panel, UiStyle.Slant, name: "Steps").Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight);
        ground.BlocksPointers = true;
        var steps = ground.SceneObject.AddComponent<MultiStateToggleButton>();
        // Required to show that the button is selected.
        steps.Image = ground;
        Label words = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)).Fill(56f, right: 56f);
        steps._localizedText = (texts.Length > 0 ? words.WithText(texts[0]) : words).Localized();
        foreach (string text in texts)
            UiKit.UsedTextIds.Add(text);
        steps._states = [.. texts.Select(static text => new ToggleState(null, new LocalizedString(text), null))];
        steps._haveLeftAndRight = true;
        steps._leftFeedback = Way(UiAnchor.MiddleLeft, 18f, 180f);
        steps._rightFeedback = Way(UiAnchor.MiddleRight, -18f, 0f);
        return steps;

        CanvasGroup Way(UiAnchor side, float x, float turned)
        {
            UiRect place = UiKit.Box(ground, "Way").At(side, x, 0f, 28f, 28f);
            UiKit.Shape(place, UiShapes.Next, UiStyle.Muted, "Arrow").Fill().Transform.LocalEulerAngles = new Vector3(0f, 0f, turned);
            Image light = UiKit.Shape(place, UiShapes.Next, UiStyle.Gold, "Light").Fill();
            light.Transform.LocalEulerAngles = new Vector3(0f, 0f, turned);
            return light.SceneObject.AddComponent<CanvasGroup>();
        }
    }
}
