using Zorvik.Assets.Texts;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

// Words in the player's language.
public static partial class UiKit
{
    /// <summary>A longer word in another language is written smaller, down to this part of the size.</summary>
    private const float MinTextScale = 0.55f;

    /// <summary>Every id that screens have asked for, so that the build can tell which ones don't exist.</summary>
    internal static HashSet<string> UsedTextIds { get; } = [];

    /// <summary>The text below the target comes from the game's texts.</summary>
    public static T WithText<T>(this T target, string textId) where T : Component
    {
        UsedTextIds.Add(textId);
        Label label = LabelOf(target);
        label.SceneObject.AddComponent<LocalizedRichText>()._string = new LocalizedString(textId);
        if (!label.Wraps) Fit(label);
        return target;
    }

    /// <summary>The text below the target brings its own translations, for screens that come before the game's texts.</summary>
    internal static T WithText<T>(this T target, GameText text) where T : Component
    {
        Label label = LabelOf(target);
        label.Text = text.English;
        var own = label.SceneObject.AddComponent<StandaloneLocalizedText>();
        own._richText = label;
        own._localizations = [.. GameTexts.Languages.Select((language, i) =>
            new StandaloneLocalizedText.Loc { _languageCode = language.Code, _text = text.In(i) })];
        if (!label.Wraps) Fit(label);
        return target;
    }

    /// <summary>Running text over several lines.</summary>
    public static Label Paragraph(Component parent, TypeStyle style, Color? color = null, UiAnchor alignment = UiAnchor.TopLeft)
    {
        Label text = Text(parent, style, "", color, alignment);
        (text.Wraps, text.LineSpacing) = (true, 1.12f);
        return text;
    }

    /// <summary>What doesn't fit is written smaller.</summary>
    public static Label Fit(Label label)
    {
        (label.IsAutoSized, label.MinSize, label.MaxSize) = (true, label.FontSize * MinTextScale, label.FontSize);
        label.Overflow = TextOverflow.Ellipsis;
        return label;
    }

    private static Label LabelOf(Component target) => target.GetComponentInChildren<Label>(includeInactive: true)
        ?? throw new ArgumentException($"{target.Name} has no text");

}
