using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Sounds;

/// <summary>The sounds around a circuit: wind, birds, and the air noise at objects that a car passes.</summary>
internal sealed class Surroundings : SharedAssets
{
    /// <summary>Marks the places along a road where a close object is audible in passing.</summary>
    public const string PassingSoundMarker = "Passed";

    /// <summary>
    /// The minimum distance between the passing sounds of a generated circuit, in metres. The game accepts slightly shorter distances.
    /// </summary>
    public const float PassingSoundSpacing = 30f;

    private const float Seconds = 14f;

    public static readonly SoundClip Country = Wind(650f).Mix(Songs(), 0.5f).Loop(1.5f).Normalize(0.3f).ToClip("Country");
    public static readonly SoundClip Town = Wind(260f).Loop(1.5f).Normalize(0.22f).ToClip("Town");

    /// <summary>The noise of the air between a car and an object that it passes.</summary>
    public static readonly SoundClip PassingAir = Wave.Noise(3f, seed: 5)
        .BandPass(420f, 0.8f)
        .Mix(Wave.Noise(3f, seed: 6).BandPass(1500f, 0.7f), 0.35f)
        .Loop(0.6f)
        .Normalize(0.8f)
        .ToClip("Rush");

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        [("Sounds/Country", Country), ("Sounds/Town", Town), ("Sounds/Rush", PassingAir)];

    public static TrackAudio MakeAudio() =>
        new()
        {
            _mixer = SoundMixers.Game.Mixer,
            _vehiculeSpeedMixerParameters =
            [
                new AudioMixerParameter
                {
                    _name = SoundMixers.SurroundingsVolume,
                    _curve = AnimationCurve.Linear((0f, -2f), (60f, -14f), (150f, -34f), (220f, SoundMixer.Silence)),
                },
                new AudioMixerParameter
                {
                    _name = SoundMixers.PassingVolume,
                    _curve = AnimationCurve.Linear((40f, SoundMixer.Silence), (80f, -30f), (160f, -14f), (300f, -4f)),
                },
            ],
            _locators = [new AudioLocator { _name = PassingSoundMarker, _model = MakePassingAir() }],
            _wooshMinDistance = PassingSoundSpacing - 6f,
        };

    private static SceneObject MakePassingAir()
    {
        var rush = new SceneObject("Rush");
        rush.With<SoundSource>(static source =>
        {
            source._clip = PassingAir;
            source._group = SoundMixers.Passing;
            source._loops = true;
            source._playsOnWake = false;
            source._space = 1f;
            source._nearDistance = 12f;
            source._farDistance = 32f;
        });
        return rush;
    }

    private static Wave Wind(float brightness) =>
        Wave.Noise(Seconds, seed: 8)
            .LowPass(time => brightness * (1f + 0.5f * MathF.Sin(time * 0.9f) * MathF.Sin(time * 0.37f)))
            .Gain(static time => 0.6f + 0.4f * MathF.Sin(time * MathF.Tau / 7f));

    /// <summary>Creates a few short bird songs, some nearer than others.</summary>
    private static Wave Songs()
    {
        var random = new Random(12);
        Wave all = Wave.Silence(Seconds);
        for (float at = 0.6f; at < Seconds - 2f; at += 0.7f + random.NextSingle() * 1.6f)
        {
            float pitch = 2300f + random.NextSingle() * 1900f;
            float loudness = 0.15f + random.NextSingle() * 0.5f;
            int notes = random.Next(2, 6);
            for (int i = 0; i < notes; i++)
            {
                all = all.Mix(
                    Wave.Make(0.09f, time => pitch * (1f + 5f * time * (i % 2 == 0 ? 1f : -1f))).WithDecay(0.04f),
                    loudness,
                    at + i * 0.13f
                );
            }
        }
        return all;
    }
}
