using System.Globalization;

namespace Zorvik.UI.Animation;

/// <summary>Creates the small texts that fly between counters.</summary>
public static class TextCounterAnimationTools
{
    /// <summary>Creates a small text that shows an amount at a counter.</summary>
    /// <param name="fontSize">0 uses the counter's size.</param>
    /// <param name="alternateTarget">Position at which the text appears, if not at the counter.</param>
    public static Label CreateSubValue(TextCounter targetCounter, float value, float fontSize, UITarget? alternateTarget, bool onlyIcon)
    {
        var rect = new SceneObject("SubValue").AddComponent<UiRect>();
        if ((alternateTarget != null ? alternateTarget.Transform : targetCounter.Transform) is UiRect parent)
            rect.SetParent(parent, keepWorldPlace: false);
        rect.LocalPosition = Vector3.Zero;
        var text = rect.SceneObject.AddComponent<Label>();
        if (targetCounter.TextLabel is { } label)
        {
            text.Alignment = label.Alignment;
            text.Font = label.Font;
            text.FontSize = fontSize > 0f ? fontSize : label.FontSize;
        }
        text.Overflow = TextOverflow.Overflow;
        text.Wraps = false;
        text.Text = onlyIcon
            ? targetCounter.UnitAsString
            : targetCounter.FormatValue(value.ToString(CultureInfo.CurrentCulture), monospace: 0f);
        return text;
    }
}
