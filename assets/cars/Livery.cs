namespace Zorvik.Assets.Cars;

/// <summary>The patterns in which a team's colours are arranged.</summary>
internal enum LiveryPattern
{
    /// <summary>Slanted bands across the body behind the driver.</summary>
    Slashes,

    /// <summary>A dark lower half below a line that rises to the rear.</summary>
    Wave,

    /// <summary>A single colour with a wide stripe from nose to tail.</summary>
    Spine,
}

/// <summary>A team's colours.</summary>
internal sealed record Livery(string Team, Color Base, Color Second, Color Accent, LiveryPattern Pattern)
{
    /// <summary>A colour with enough contrast for numbers.</summary>
    public Color Readable => Pattern switch { LiveryPattern.Wave => Palette.Paper, LiveryPattern.Slashes => Palette.Night, _ => Accent };

    /// <summary>Colour of the wheels, where dark colours would be invisible.</summary>
    public Color Rim => Accent.R + Accent.G + Accent.B > 1.2f ? Accent : Second;
}
