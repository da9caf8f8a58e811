using Zorvik.Assets.Texts;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

public static partial class UiKit
{
    /// <summary>Long texts are scaled down to fit, but not below this scale.</summary>
    private const float MinTextScale = 0.55f;

    /// <summary>IDs of all texts that screens use, so that the build can detect missing ones.</summary>
    internal static HashSet<string> UsedTextIds { get; } = [];

    /// <summary>Shows one of the game's texts in the target's label.</summary>
    public static T WithText<T>(this T target, string textId)
        where T : Component
    {
        UsedTextIds.Add(textId);
        Label label = LabelOf(target);
        label.SceneObject.AddComponent<LocalizedRichText>()._string = new LocalizedString(textId);
        if (!label.Wraps)
            Fit(label);
        return target;
    }

    /// <summary>Shows a text that contains its own translations. Use it on screens that appear before the game's texts are loaded.</summary>
    internal static T WithText<T>(this T target, GameText text)
        where T : Component
    {
        Label label = LabelOf(target);
        label.Text = text.English;
        var own = label.SceneObject.AddComponent<StandaloneLocalizedText>();
        own._richText = label;
        own._localizations = GameTexts
            .Languages.Select((language, i) => new StandaloneLocalizedText.Loc { _languageCode = language.Code, _text = text.In(i) })
            .ToArray();
        if (!label.Wraps)
            Fit(label);
        return target;
    }

    /// <summary>Adds a text with several lines.</summary>
    public static Label Paragraph(Component parent, TypeStyle style, Color? color = null, UiAnchor alignment = UiAnchor.TopLeft)
    {
        Label text = Text(parent, style, "", color, alignment);
        text.Wraps = true;
        text.LineSpacing = 1.12f;
        return text;
    }

    /// <summary>Scales a text down if it doesn't fit.</summary>
    public static Label Fit(Label label)
    {
        label.IsAutoSized = true;
        label.MinSize = label.FontSize * MinTextScale;
        label.MaxSize = label.FontSize;
        label.Overflow = TextOverflow.Ellipsis;
        return label;
    }

    private static Label LabelOf(Component target) =>
        target.GetComponentInChildren<Label>(includeInactive: true) ?? throw new ArgumentException($"{target.Name} has no text");
}
