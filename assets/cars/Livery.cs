namespace Zorvik.Assets.Cars;

/// <summary>The patterns in which a team's colours are arranged.</summary>
internal enum LiveryPattern
{
    /// <summary>Slanted bands behind the driver, and a nose in the second colour.</summary>
    Slashes,

    /// <summary>The second colour below a line that rises to the rear.</summary>
    Wave,

    /// <summary>A wide stripe from nose to tail, and the lowest part of the sides in the same colour.</summary>
    Spine,
}

/// <summary>A team's colours.</summary>
internal sealed record Livery(string Team, Color Base, Color Second, Color Accent, LiveryPattern Pattern)
{
    /// <summary>Colour of the driver's number on the sides.</summary>
    public Color SideNumber => GetReadableOn(Base);

    /// <summary>Colour of the driver's number on the nose, which most patterns paint in the second colour.</summary>
    public Color NoseNumber => GetReadableOn(Pattern == LiveryPattern.Wave ? Base : Second);

    /// <summary>Colour of the rims: the accent colour, or the second colour if the accent is too dark to stand out.</summary>
    public Color Rim => Accent.R + Accent.G + Accent.B > 1.2f ? Accent : Second;

    private static Color GetReadableOn(Color ground) =>
        0.3f * ground.R + 0.59f * ground.G + 0.11f * ground.B > 0.44f ? Palette.Night : Palette.Paper;
}
