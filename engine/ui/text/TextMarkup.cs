using System.Buffers;
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Parses a text into characters and inline pictures, and applies its tags. Unknown tags remain text.</summary>
internal static class TextMarkup
{
    private const int NoSprite = -1;
    private const float RaisedScale = 0.6f;
    private const float RaisedBy = 0.62f;
    private const float LoweredBy = -0.18f;
    private const int SpacesPerTab = 4;

    private readonly record struct Size(float Scale, bool IsFixed);

    // Tags may overlap, so each kind has its own stack.
    private static readonly Stack<Color32> _colors = new();
    private static readonly Stack<Size> _sizes = new();
    private static readonly Stack<(float Value, bool IsFixed)> _rises = new();
    private static readonly Stack<float> _cells = new();
    private static readonly Stack<TextStyle> _styles = new();
    private static int _bold;
    private static int _struck;
    private static int _underlined;
    private static int _raised;
    private static int _lowered;

    /// <summary>The opacity removed by the last alpha tag, which applies until the next one.</summary>
    private static byte _faded;

    private static readonly (string Name, Color32 Color)[] _names =
    [
        ("white", new Color32(255, 255, 255, 255)),
        ("black", new Color32(0, 0, 0, 255)),
        ("red", new Color32(255, 0, 0, 255)),
        ("green", new Color32(0, 255, 0, 255)),
        ("blue", new Color32(0, 0, 255, 255)),
        ("yellow", new Color32(255, 235, 4, 255)),
        ("orange", new Color32(255, 128, 0, 255)),
        ("purple", new Color32(160, 32, 240, 255)),
        ("grey", new Color32(128, 128, 128, 255)),
        ("gray", new Color32(128, 128, 128, 255)),
        ("cyan", new Color32(0, 255, 255, 255)),
        ("magenta", new Color32(255, 0, 255, 255)),
        ("lightblue", new Color32(173, 216, 230, 255)),
    ];

    public static int Parse(ReadOnlySpan<char> text, bool isRich, Font font, ref TextItem[] items)
    {
        _colors.Clear();
        _sizes.Clear();
        _rises.Clear();
        _cells.Clear();
        _styles.Clear();
        _bold = 0;
        _struck = 0;
        _underlined = 0;
        _raised = 0;
        _lowered = 0;
        _faded = 0;
        int count = 0;
        while (!text.IsEmpty)
        {
            if (isRich && text[0] == '<')
            {
                int end = text.IndexOf('>');
                if (end > 1 && Apply(text[1..end], font, ref items, ref count))
                {
                    text = text[(end + 1)..];
                    continue;
                }
            }
            if (Rune.DecodeFromUtf16(text, out Rune rune, out int length) != OperationStatus.Done)
                rune = Rune.ReplacementChar;
            text = text[length..];
            if (rune.Value != '\r')
                AddCharacter(rune.Value, font, ref items, ref count);
        }
        return count;
    }

    private static void AddCharacter(int codePoint, Font font, ref TextItem[] items, ref int count)
    {
        ref TextItem item = ref Add(ref items, ref count);
        item.CodePoint = codePoint;
        FontFace face = _bold > 0 ? font.BoldFace : font.Face;
        switch (codePoint)
        {
            case '\n':
                item.Marks |= TextMarks.EndsLine | TextMarks.Blank;
                break;
            case '\t':
                item.Marks |= TextMarks.Blank;
                item.Advance = face.GetGlyph(' ').Advance * SpacesPerTab;
                break;
            default:
                FaceGlyph glyph = face.GetGlyph(codePoint);
                if (glyph.Id == 0 && codePoint > ' ')
                {
                    face = Fonts.FindFor(codePoint, face);
                    glyph = face.GetGlyph(codePoint);
                }
                item.Face = face;
                item.Glyph = glyph.Id;
                item.Advance = font.HasEqualDigits && codePoint is >= '0' and <= '9' ? WidestDigit(face) : glyph.Advance;
                item.Shift = (item.Advance - glyph.Advance) * 0.5f;
                // Not the no-break space, because lines can't be broken there.
                if (codePoint is ' ' or 0x3000 or 0x200B)
                    item.Marks |= TextMarks.Blank;
                break;
        }
    }

    private static float WidestDigit(FontFace face)
    {
        float widest = 0f;
        for (int digit = '0'; digit <= '9'; digit++)
            widest = MathF.Max(widest, face.GetGlyph(digit).Advance);
        return widest;
    }

    private static ref TextItem Add(ref TextItem[] items, ref int count)
    {
        if (count == items.Length)
            Array.Resize(ref items, Math.Max(16, count * 2));
        ref TextItem item = ref items[count++];
        item = default;
        item.Sprite = NoSprite;
        item.Faded = _faded;
        Size size = _sizes.TryPeek(out Size own) ? own : new Size(1f, false);
        item.Scale = size.Scale;
        item.IsFixed = size.IsFixed;
        if (_rises.TryPeek(out (float Value, bool IsFixed) rise))
        {
            item.Rise =
                rise.IsFixed ? rise.Value / MathF.Max(1f, size.Scale)
                : size.IsFixed ? rise.Value
                : rise.Value / MathF.Max(0.01f, size.Scale);
        }
        if (_raised > 0 || _lowered > 0)
        {
            item.Scale *= RaisedScale;
            item.Rise += _raised > 0 ? RaisedBy : LoweredBy;
        }
        if (_cells.TryPeek(out float cell))
            item.Cell = cell;
        if (_colors.TryPeek(out Color32 color))
        {
            item.Color = color;
            item.Marks |= TextMarks.HasColor;
        }
        if (_struck > 0)
            item.Marks |= TextMarks.Struck;
        if (_underlined > 0)
            item.Marks |= TextMarks.Underlined;
        return ref item;
    }

    private static bool Apply(ReadOnlySpan<char> tag, Font font, ref TextItem[] items, ref int count)
    {
        if (tag[0] == '/')
            return Close(tag[1..]);
        int equals = tag.IndexOf('=');
        ReadOnlySpan<char> name = equals < 0 ? tag : tag[..equals];
        ReadOnlySpan<char> value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
        switch (name)
        {
            case "b":
                _bold++;
                return true;
            case "s":
                _struck++;
                return true;
            case "u":
                _underlined++;
                return true;
            case "sup":
                _raised++;
                return true;
            case "sub":
                _lowered++;
                return true;
            case "color" when TryReadColor(value, out Color32 color):
                _colors.Push(color);
                return true;
            case ['#', ..] when equals < 0 && TryReadColor(name, out Color32 color):
                _colors.Push(color);
                return true;
            case "alpha"
                when value is ['#', _, _]
                    && byte.TryParse(value[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out byte alpha):
                _faded = (byte)(byte.MaxValue - alpha);
                return true;
            case "size" when TryReadNumber(value, out float size, out ReadOnlySpan<char> unit):
                _sizes.Push(
                    unit is "%" ? new Size(size / 100f, false)
                    : IsEm(unit) ? new Size(size, false)
                    : new Size(size, true)
                );
                return true;
            case "voffset" when TryReadNumber(value, out float rise, out ReadOnlySpan<char> unit):
                // An offset in em refers to the current text size. A later size tag doesn't change the offset.
                Size around = _sizes.TryPeek(out Size outer) ? outer : new Size(1f, false);
                _rises.Push(IsEm(unit) ? (rise * around.Scale, around.IsFixed) : (rise, true));
                return true;
            case "mspace" when TryReadNumber(value, out float cell, out ReadOnlySpan<char> unit):
                _cells.Push(cell);
                return true;
            case "space" when TryReadNumber(value, out float space, out ReadOnlySpan<char> unit):
                ref TextItem gap = ref Add(ref items, ref count);
                gap.Marks |= TextMarks.Blank;
                if (IsEm(unit))
                    gap.Advance = space;
                else
                    gap.Cell = space;
                return true;
            case "sprite":
                return AddSprite(value, ref items, ref count);
            case "style" when TextStyles.Standard != null && TextStyles.Standard.Find(value) is { } style:
                ReadOnlySpan<char> tags = style.Tags;
                while (TakeTag(ref tags) is { IsEmpty: false } opened)
                    Apply(opened, font, ref items, ref count);
                _styles.Push(style);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Returns the next tag of a style; empty after the last one.</summary>
    private static ReadOnlySpan<char> TakeTag(ref ReadOnlySpan<char> tags)
    {
        if (tags.IndexOf('<') is not (>= 0 and int start) || tags[start..].IndexOf('>') is not (> 1 and int length))
            return default;
        ReadOnlySpan<char> tag = tags.Slice(start + 1, length - 1);
        tags = tags[(start + length + 1)..];
        return tag;
    }

    private static bool Close(ReadOnlySpan<char> name)
    {
        switch (name)
        {
            case "b":
                _bold = Math.Max(0, _bold - 1);
                return true;
            case "s":
                _struck = Math.Max(0, _struck - 1);
                return true;
            case "u":
                _underlined = Math.Max(0, _underlined - 1);
                return true;
            case "sup":
                _raised = Math.Max(0, _raised - 1);
                return true;
            case "sub":
                _lowered = Math.Max(0, _lowered - 1);
                return true;
            case "color":
                _colors.TryPop(out _);
                return true;
            case "size":
                _sizes.TryPop(out _);
                return true;
            case "voffset":
                _rises.TryPop(out _);
                return true;
            case "mspace":
                _cells.TryPop(out _);
                return true;
            case "style":
                // Also close the tags that the style has opened.
                if (!_styles.TryPop(out TextStyle? style))
                    return true;
                ReadOnlySpan<char> tags = style.Tags;
                while (TakeTag(ref tags) is { IsEmpty: false } opened)
                    Close(NameOf(opened));
                return true;
            default:
                return false;
        }
    }

    /// <summary>Returns the name under which a tag is closed.</summary>
    private static ReadOnlySpan<char> NameOf(ReadOnlySpan<char> tag)
    {
        if (tag[0] == '#')
            return "color";
        int equals = tag.IndexOf('=');
        return equals > 0 ? tag[..equals] : tag;
    }

    /// <summary>Adds an inline picture. Accepts "3", "3 tint", "3 tint=1" and "27 color=#FECA00".</summary>
    private static bool AddSprite(ReadOnlySpan<char> value, ref TextItem[] items, ref int count)
    {
        int blank = value.IndexOf(' ');
        if (!short.TryParse(blank < 0 ? value : value[..blank], NumberStyles.None, CultureInfo.InvariantCulture, out short number))
            return false;
        ReadOnlySpan<char> option = blank < 0 ? default : value[(blank + 1)..].Trim();
        ref TextItem item = ref Add(ref items, ref count);
        item.Sprite = number;
        if (option is "tint" or "tint=1")
            item.Marks |= TextMarks.Tinted;
        else if (option.StartsWith("color=") && TryReadColor(option["color=".Length..].Trim('"'), out Color32 color))
        {
            item.Marks |= TextMarks.Tinted | TextMarks.HasColor;
            item.Color = color;
        }
        Sprite? sprite = SpriteSheet.Standard != null ? SpriteSheet.Standard.Find(number) : null;
        item.Advance = sprite != null ? TextLayout.SpriteHeight * sprite.Rect.Width / MathF.Max(1f, sprite.Rect.Height) : 0f;
        return true;
    }

    private static bool IsEm(ReadOnlySpan<char> unit) => unit is "em" or "e";

    /// <summary>Reads a number and its unit. Some languages write a comma before the decimals.</summary>
    private static bool TryReadNumber(ReadOnlySpan<char> text, out float number, out ReadOnlySpan<char> unit)
    {
        number = 0f;
        unit = default;
        bool isNegative = text.StartsWith("-") || text.StartsWith("\u2212");
        int at = isNegative || text.StartsWith("+") ? 1 : 0;
        int start = at;
        float weight = 0f;
        for (; at < text.Length; at++)
        {
            char letter = text[at];
            if (letter is '.' or ',' && weight == 0f)
                weight = 1f;
            else if (letter is >= '0' and <= '9')
            {
                if (weight == 0f)
                    number = number * 10f + (letter - '0');
                else
                    number += (letter - '0') * (weight *= 0.1f);
            }
            else
                break;
        }
        if (isNegative)
            number = -number;
        unit = text[at..].Trim();
        return at > start && unit is "" or "%" or "em" or "e" or "px";
    }

    private static bool TryReadColor(ReadOnlySpan<char> text, out Color32 color)
    {
        color = new Color32(255, 255, 255, 255);
        if (!text.StartsWith("#"))
        {
            foreach ((string name, Color32 namedColor) in _names)
            {
                if (!text.Equals(name, StringComparison.OrdinalIgnoreCase))
                    continue;
                color = namedColor;
                return true;
            }
            return false;
        }
        if (
            text.Length is not (7 or 9)
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint code)
        )
            return false;
        if (text.Length == 7)
            code = (code << 8) | 255;
        color = new Color32((byte)(code >> 24), (byte)(code >> 16), (byte)(code >> 8), (byte)code);
        return true;
    }
}
