namespace Zorvik.Assets.Cars;

/// <summary>The ways in which a team lays its colours over the car.</summary>
internal enum LiveryPattern
{
    /// <summary>Slanted bands that cut the body behind the driver.</summary>
    Slashes,

    /// <summary>A dark lower half under a line that rises to the rear.</summary>
    Wave,

    /// <summary>One colour with a broad stripe from nose to tail.</summary>
    Spine,
}

/// <summary>A team's colours.</summary>
internal sealed record Livery(string Team, Color Base, Color Second, Color Accent, LiveryPattern Pattern)
{
    /// <summary>Colour of numbers, which have to stand out.</summary>
    public Color Readable => Pattern switch { LiveryPattern.Wave => Palette.Paper, LiveryPattern.Slashes => Palette.Night, _ => Accent };

    /// <summary>On the wheels, where dark colours would drown.</summary>
    public Color Rim => Accent.R + Accent.G + Accent.B > 1.2f ? Accent : Second;
}
