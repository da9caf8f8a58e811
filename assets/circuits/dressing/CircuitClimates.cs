using Zorvik.Kivo.Rendering;
using Zorvik.Race;
using Zorvik.Rendering;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>The lighting of a circuit at different times of day. The sun stays in the same compass direction.</summary>
internal sealed class CircuitClimates(CircuitDesign design)
{
    public const string Clear = "Clear";

    private readonly Landscape _own = design.Landscape;

    private int Azimuth => Maths.RoundToInt(_own.SunAzimuth * Climates.SunAzimuthCount / 360f) % Climates.SunAzimuthCount;

    /// <summary>Index of the sun elevation that is closest to the circuit's own light.</summary>
    private int Elevation =>
        Enumerable.Range(0, Climates.SunElevations.Length).MinBy(i => MathF.Abs(Climates.SunElevations[i] - _own.SunHeight));

    private ClimateDayTimes DayTime =>
        Elevation switch
        {
            0 => ClimateDayTimes.Evening,
            1 => ClimateDayTimes.Morning,
            _ => ClimateDayTimes.Midday,
        };

    private (ClimateDayTimes DayTime, int Elevation, Landscape Look)[] Looks =>
        [
            (DayTime, Elevation, _own),
            DayTime is ClimateDayTimes.Evening
                ? (
                    ClimateDayTimes.Midday,
                    2,
                    _own with
                    {
                        SunHeight = Climates.SunElevations[2],
                        Sun = new Color(1f, 0.92f, 0.78f),
                        SunStrength = 1.3f,
                        LightFromAbove = Color.FromHex(0x7A96C2),
                        Zenith = Color.FromHex(0x1F66C4),
                        Horizon = Color.FromHex(0xCBE3F2),
                    }
                )
                : (
                    ClimateDayTimes.Evening,
                    0,
                    _own with
                    {
                        SunHeight = Climates.SunElevations[0],
                        Sun = new Color(1f, 0.7f, 0.38f),
                        SunStrength = 2.6f,
                        LightFromAbove = Color.FromHex(0x7C8CC8),
                        LightFromBelow = Color.FromHex(0x7C6C78),
                        Zenith = Color.FromHex(0x2F55AC),
                        Horizon = Color.FromHex(0xFFB980),
                    }
                ),
        ];

    /// <summary>Returns a filter for the lighting of races: any time of day, but always the same compass direction of the sun.</summary>
    public ClimateFilterSettings ForRaces() =>
        new()
        {
            _includedClimates = [Clear],
            _enableSunAzimuth = true,
            _sunAzimuth = Azimuth,
        };

    /// <summary>Adds the circuit's own lighting to its scene. During the game, the selected climate replaces this lighting.</summary>
    public void AddTo(SceneObject circuit, Track track, Action<SceneObject, bool> addLamps)
    {
        SceneObject light = _own.MakeLight();
        light.Tag = DontSave.TagName;
        light.GetComponentInChildren<Light>(includeInactive: true)!.Transform.LocalEulerAngles = new Vector3(
            Climates.SunElevations[Elevation],
            Climates.GetSunAzimuth(Azimuth),
            0f
        );
        if (DayTime is ClimateDayTimes.Evening)
            addLamps(light, false);
        light.Transform.SetParent(circuit.Transform, keepWorldPlace: false);
        circuit
            .Child("Climates")
            .With<ClimateFilter>(filter =>
            {
                filter._enableSunAzimuth = true;
                filter._sunAzimuth = Azimuth;
                filter._enableSunElevation = true;
                filter._sunElevation = Elevation;
                filter._morning = DayTime is ClimateDayTimes.Morning;
                filter._midday = DayTime is ClimateDayTimes.Midday;
                filter._evening = DayTime is ClimateDayTimes.Evening;
            });
        // The sun position is selected so that the start isn't in shadow. When there is no race, this object marks the start.
        circuit.Child("Start").Deactivate().GetOrAdd<RaceStart>();
        if (_own.Floodlit is { } night)
        {
            SceneObject template = night.MakeLight();
            addLamps(template, true);
            circuit
                .Child("Looks")
                .With<KivoRenderSettingsSelector>(looks =>
                {
                    looks._defaultRenderSettings = light;
                    looks._renderSettingsOptions =
                    [
                        new RenderSettingsOption
                        {
                            _optionIndex = (int)KivoWeather.HalloweenEvent,
                            _renderSettingsContainerTemplate = template,
                        },
                    ];
                });
        }
        var climates = new Climates
        {
            Name = $"Climates of {design.Name}",
            _enabled = true,
            _defaultSunAzimuth = Azimuth,
            _defaultSunElevation = Elevation,
            _defaulAssetBundle = PathOf(DayTime),
        };
        climates._items.Add(
            new Climates.Climate
            {
                _name = Clear,
                _dayTimeElevations = Looks
                    .Select(look => new Climates.DayTimeElevation
                    {
                        _dayTime = look.DayTime,
                        _elevationIndex = look.Elevation,
                        _assetBundle = PathOf(look.DayTime),
                    })
                    .ToList(),
            }
        );
        track.RefEnvironment.Versionning(new TrackEnvironment { Name = design.Name, _climates = climates });
    }

    /// <summary>Builds the bundles that contain the lighting.</summary>
    /// <param name="addLamps">Adds everything that is lit in the evening, or at night if its second argument is true.</param>
    public void Build(ContentOutput content, Action<SceneObject, bool> addLamps)
    {
        foreach ((ClimateDayTimes dayTime, _, Landscape look) in Looks)
        {
            SceneObject light = look.MakeLight();
            if (dayTime is ClimateDayTimes.Evening)
                addLamps(light, false);
            // The game loads the "_High" bundle at all quality levels, because the names of these tracks contain no resolution.
            content.Bundle(PathOf(dayTime) + TrackHelpers.HighResSuffix, light);
        }
    }

    private string PathOf(ClimateDayTimes dayTime) => $"Kivo/Climates/{design.LevelName}/{Clear}{dayTime}";
}
