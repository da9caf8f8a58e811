namespace Engine;

[Flags]
internal enum TextMarks : byte
{
    None = 0,
    HasColor = 1,
    Struck = 2,
    Underlined = 4,

    /// <summary>A picture takes the text's colour.</summary>
    Tinted = 8,

    /// <summary>A new line begins after it.</summary>
    EndsLine = 16,

    /// <summary>The item isn't seen, and a line may end here.</summary>
    Blank = 32,

    /// <summary>It begins at its right edge.</summary>
    FromRight = 64,

    /// <summary>The item is a further glyph of the letter before it.</summary>
    SameLetter = 128,
}

/// <summary>A letter, picture or gap of a text, with the place that it got.</summary>
internal struct TextItem
{
    public FontFace? Face;
    public int CodePoint;
    public ushort Glyph;
    public short Sprite;
    public TextMarks Marks;
    public Color32 Color;

    /// <summary>How much its tags take from the item's opacity.</summary>
    public byte Faded;

    /// <summary>The advance as a part of the size.</summary>
    public float Advance;

    /// <summary>The size as a part of the text's, or in units when it is fixed.</summary>
    public float Scale;
    public bool IsFixed;

    /// <summary>How far to the right of its place the glyph is drawn, as a part of its size.</summary>
    public float Shift;

    /// <summary>How high the item stands above the line, as a part of its size.</summary>
    public float Rise;

    /// <summary>A width in units that every letter gets; 0 for its own.</summary>
    public float Cell;

    public float X;
    public float Width;

    public readonly bool IsBlank => (Marks & TextMarks.Blank) != 0;
    public readonly float SizeAt(float size) => IsFixed ? Scale : Scale * size;
}
