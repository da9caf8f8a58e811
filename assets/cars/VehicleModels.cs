using Zorvik.Assets.Cars;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Series;

namespace Zorvik.Assets;

/// <summary>The car of each maker, and the shape and livery of each team's car.</summary>
internal static class VehicleModels
{
    public static readonly CarPlan[] Cars =
    [
        new(
            "signal",
            new CarShape(),
            new Livery("signal", LiveryColors.Of(LiveryColors.Signal), Palette.Paper, Palette.Night, LiveryPattern.Slashes)
        ),
        new(
            "sea",
            new CarShape
            {
                NoseEnd = 2.55f,
                NoseHeight = 0.26f,
                NoseHalfWidth = 0.13f,
                PodHeight = 0.58f,
                PodUndercut = 0.1f,
                PodDrop = 0.62f,
                FinHeight = 0.82f,
                FrontFlaps = 3,
                FrontWingRise = 0.02f,
                RearWingDip = 0.02f,
            },
            new Livery("sea", Palette.Sea, Palette.Night, Palette.Sun, LiveryPattern.Wave)
        ),
        new(
            "plum",
            new CarShape
            {
                NoseEnd = 2.66f,
                NoseHeight = 0.2f,
                NoseHalfWidth = 0.09f,
                PodHeight = 0.65f,
                PodUndercut = 0.19f,
                PodDrop = 0.4f,
                FinHeight = 0.98f,
                FrontFlaps = 2,
                FrontWingRise = 0.07f,
                RearWingDip = 0.1f,
            },
            new Livery("plum", Palette.Plum, Palette.Paper, Palette.Sun, LiveryPattern.Spine)
        ),
    ];

    /// <summary>Returns the index of a team's car in <see cref="Cars"/>. The three cars are assigned to the teams in turn.</summary>
    public static int ShapeOf(TeamPlan team) => team.Id % Cars.Length;

    /// <summary>Returns a team's livery. Its pattern depends on the car's shape.</summary>
    public static Livery LiveryOf(TeamPlan team) =>
        new(team.ShortName, team.Main, team.Second, team.Accent, Cars[ShapeOf(team)].Livery.Pattern);
}
