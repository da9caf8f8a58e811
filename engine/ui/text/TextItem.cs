namespace Engine;

[Flags]
internal enum TextMarks : byte
{
    None = 0,
    HasColor = 1,
    Struck = 2,
    Underlined = 4,

    /// <summary>Draws a picture in the colour of its tag or of the text.</summary>
    Tinted = 8,

    /// <summary>Starts a new line after the item.</summary>
    EndsLine = 16,

    /// <summary>Invisible. A line can be broken here.</summary>
    Blank = 32,

    /// <summary>The item is read from right to left.</summary>
    RightToLeft = 64,

    /// <summary>The item is a further glyph of the letter before it.</summary>
    SameLetter = 128,
}

/// <summary>A character, picture or gap of a text, with its position in the layout.</summary>
internal struct TextItem
{
    public FontFace? Face;
    public int CodePoint;
    public ushort Glyph;
    public short Sprite;
    public TextMarks Marks;
    public Color32 Color;

    /// <summary>The amount by which tags lower the opacity.</summary>
    public byte Faded;

    /// <summary>The advance as a fraction of the size.</summary>
    public float Advance;

    /// <summary>The size as a fraction of the text's, or in units if it is fixed.</summary>
    public float Scale;
    public bool IsFixed;

    /// <summary>Horizontal offset of the glyph, as a fraction of its size.</summary>
    public float Shift;

    /// <summary>Height above the baseline, as a fraction of the item's size.</summary>
    public float Rise;

    /// <summary>Fixed width per character in units; 0 for the character's own width.</summary>
    public float Cell;

    public float X;
    public float Width;

    public readonly bool IsBlank => (Marks & TextMarks.Blank) != 0;

    public readonly float SizeAt(float size) => IsFixed ? Scale : Scale * size;
}
