/*
 * Synthesises the sounds of a car and bundles them as one scene object. Build gives its
 * SoundEventPlayer eight events, each from a method that shapes waves, turns them into clips and
 * layers them through a SoundEventBuilder. Curves tie the volume and pitch of a layer to named
 * parameters such as "rpm" or "material", so names and units here must match what the simulation
 * supplies.
 */
namespace Zorvik.Assets.Sounds;

/// <summary>All sounds of a car. The simulation controls them with values such as revs and speed.</summary>
internal sealed class CarAudio : ContentPiece
{
    /// <summary>
    /// These two bound the curves of the turbo whistle only. The engine layers take their range
    /// from _revs.
    /// </summary>
    private const float Idle = 4000f;
    private const float MaxRevs = 12600f;

    /// <summary>The revs per minute that have their own engine sound. Between two of them, both sounds are blended.</summary>
    private static readonly float[] _revs = [4200f, 6200f, 8600f, 11400f];

    public override void Build(ContentOutput content)
    {
        var car = new SceneObject("CarAudio");
        SoundEventPlayer player = car.GetOrAdd<SoundEventPlayer>();
        player._events =
        [
            Engine(content),
            Starter(content),
            Shifting(content),
            Rolling(content),
            Skid(content),
            Aero(content),
            Collision(content),
            Bump(content),
        ];
        content.Bundle(BundlePaths.CarSounds, car);
    }

    private static SoundEvent Engine(ContentOutput content)
    {
        var engine = new SoundEventBuilder("Engine");
        // Window reads the neighbours of each entry, so _revs must stay in ascending order.
        for (int i = 0; i < _revs.Length; i++)
        {
            // Each entry gets two layers, which "load" blends: the pulling one grows from 0.12 to
            // 1 while the idle one falls from 1 to 0.
            foreach (bool isLoaded in new[] { true, false })
            {
                Wave voice = EngineVoice.Make(_revs[i], isLoaded);
                // Only the lowest voice without load wavers. VaryRevs also makes its loop four
                // times as long, so the repetition is harder to notice.
                if (i == 0 && !isLoaded)
                    voice = EngineVoice.VaryRevs(voice);
                SoundClip clip = voice.ToClip($"engine {_revs[i]:0} {(isLoaded ? "pulling" : "idle")}");
                // The pitch line runs through the origin and reaches 1 at the layer's own revs, so
                // blended layers agree in pitch. At 7400 rpm the 6200 clip plays at about 1.19 and
                // the 8600 clip at 0.86, and Window gives each a volume of 0.5.
                engine.Loop(clip, isLoaded ? 0.5f : 0.34f).Volume("rpm", Window(i)).Pitch("rpm", (0f, 0f), (20000f, 20000f / _revs[i]));
                if (isLoaded)
                    engine.Volume("load", (0f, 0.12f), (0.25f, 0.55f), (1f, 1f));
                else
                    engine.Volume("load", (0f, 1f), (0.35f, 0.4f), (1f, 0f));
            }
        }
        engine
            .Loop(Whistle().ToClip("turbo"), 0.09f)
            .Volume("load", (0f, 0f), (0.4f, 0.4f), (1f, 1f))
            .Volume("rpm", (Idle, 0f), (MaxRevs, 1f))
            .Pitch("rpm", (0f, 0.45f), (MaxRevs, 1.5f));
        engine
            .Loop(Whine().ToClip("gears"), 0.08f)
            .Volume("absVelocityInKmph", (5f, 0f), (90f, 0.7f), (300f, 1f))
            .Pitch("absVelocityInKmph", (0f, 0.1f), (360f, 2.2f));
        return engine.Build(content);
    }

    /// <summary>Creates the sound of a small electric motor that turns the engine until it runs.</summary>
    private static SoundEvent Starter(ContentOutput content)
    {
        Wave motor = Wave.Make(0.9f, 310f, Tone.Triangle)
            .Mix(Wave.Make(0.9f, 935f), 0.5f)
            .Mix(Wave.Noise(0.9f, 21).BandPass(1300f, 3f), 0.6f);
        // Nine identical knocks start every 0.1 s. The last starts at 0.8 s and ends at 0.87 s,
        // within the 0.9 s of the motor.
        for (int i = 0; i < 9; i++)
            motor = motor.Mix(Wave.Noise(0.07f, 22).LowPass(500f).WithDecay(0.03f), 1.4f, at: i * 0.1f);
        return new SoundEventBuilder("Starter").Loop(motor.Loop(0.1f).Normalize(0.7f).ToClip("starter"), 0.4f).Build(content);
    }

    /// <summary>Returns a sound's volume by revs: 1 at its own revs, 0 at the revs of its neighbours.</summary>
    private static (float, float)[] Window(int i)
    {
        // Neighbouring windows add up to 1: at 5200 rpm, halfway between 4200 and 6200, both give
        // 0.5. The first and last entries have one neighbour only, so no point fades them out
        // below the lowest or above the highest revs.
        var window = new List<(float, float)>();
        if (i > 0)
            window.Add((_revs[i - 1], 0f));
        window.Add((_revs[i], 1f));
        if (i < _revs.Length - 1)
            window.Add((_revs[i + 1], 0f));
        return [.. window];
    }

    private static SoundEvent Shifting(ContentOutput content)
    {
        // The pitch drops from 150 Hz to 80 Hz over the 0.1 s.
        Wave thud = Wave.Make(0.1f, time => 150f - time * 700f).WithDecay(0.05f);
        Wave clack = Wave.Noise(0.06f, 4).BandPass(2400f, 1.5f).WithDecay(0.018f).Mix(thud, 0.8f);
        Wave crack = Wave.Noise(0.16f, 9).LowPass(1400f).WithDecay(0.06f).Drive(3f);
        // The crack starts 12 ms after the clack, so the two are heard as one mechanical movement.
        return new SoundEventBuilder("GearBox_Shifting")
            .Once(clack.Mix(crack, 0.5f, at: 0.012f).Normalize(0.8f).ToClip("shift"), 0.4f)
            .Build(content);
    }

    // The parameter "material" is the surface under the wheels: 0.5 road, 2.5 dirt, 3.5 grass, 4.5 gravel, 5.5 kerb, 7.5 sand.
    private static SoundEvent Rolling(ContentOutput content)
    {
        Wave road = Wave.Noise(2.2f, 2).LowPass(900f).HighPass(70f).Loop(0.2f).Normalize(0.7f);
        Wave grass = Wave.Noise(2.2f, 3).BandPass(time => 900f + 300f * MathF.Sin(time * 23f), 0.8f).Loop(0.2f).Normalize(0.7f);
        Wave gravel = Crackle(2.2f).Loop(0.2f).Normalize(0.8f);
        // Unlike the others, this wave needs no call to Loop: its knocks are evenly spaced over
        // exactly one second and so repeat in step.
        Wave kerb = Ribs().Normalize(0.8f);
        // The road layer never leaves completely by its material curve, which ends at 0.3, while
        // the other three are confined to their surfaces. Grass is centred near 3 so that it also
        // serves dirt.
        return new SoundEventBuilder("Rolling")
            .Loop(road.ToClip("road"), 0.2f)
            .Volume("absVelocityInKmph", (0f, 0f), (60f, 0.35f), (250f, 1f))
            .Volume("material", (2f, 1f), (2.6f, 0.3f))
            .Pitch("absVelocityInKmph", (0f, 0.6f), (300f, 1.4f))
            .Loop(grass.ToClip("grass"), 0.5f)
            .Volume("absVelocityInKmph", (3f, 0f), (80f, 1f))
            .Volume("material", MakeSurfaceCurve(3f))
            .Pitch("absVelocityInKmph", (0f, 0.6f), (200f, 1.3f))
            .Loop(gravel.ToClip("gravel"), 0.7f)
            .Volume("absVelocityInKmph", (3f, 0f), (60f, 1f))
            .Volume("material", MakeSurfaceCurve(4.5f))
            .Pitch("absVelocityInKmph", (0f, 0.6f), (200f, 1.3f))
            .Loop(kerb.ToClip("kerb"), 0.75f)
            .Volume("absVelocityInKmph", (3f, 0f), (60f, 0.8f), (160f, 1f))
            .Volume("material", MakeSurfaceCurve(5.5f))
            .Pitch("absVelocityInKmph", (0f, 0.1f), (300f, 2.6f))
            .Build(content);
    }

    /// <summary>
    /// The curve is full from 0.45 below the value to 0.55 above it, with ramps 0.15 wide. For 3 it
    /// rises from 2.4 to 2.55 and falls from 3.55 to 3.7: dirt at 2.5 gets two thirds, grass at 3.5
    /// gets all, and it ends before gravel at 4.5.
    /// </summary>
    private static (float, float)[] MakeSurfaceCurve(float material) =>
        [(material - 0.6f, 0f), (material - 0.45f, 1f), (material + 0.55f, 1f), (material + 0.7f, 0f)];

    private static SoundEvent Skid(ContentOutput content)
    {
        // Very narrow bands turn the noise into a wavering tone, around 980 Hz and 1490 Hz.
        Wave squeal = Wave.Noise(2.6f, 6)
            .BandPass(time => 980f + 60f * MathF.Sin(time * 31f) + 35f * MathF.Sin(time * 83f), 14f)
            .Mix(Wave.Noise(2.6f, 7).BandPass(time => 1490f + 80f * MathF.Sin(time * 27f), 16f), 0.7f)
            .Loop(0.3f)
            .Normalize(0.8f);
        Wave scrub = Wave.Noise(2.2f, 8).BandPass(420f, 1.2f).Loop(0.2f).Normalize(0.7f);
        // Both clips hold the same squeal. One follows sideways sliding, the other slip along the
        // direction of travel.
        SoundClip aside = squeal.ToClip("squeal");
        SoundClip along = squeal.ToClip("squeal of slip");
        // The slip ratio is shifted by one, so its curve is laid out around 1: silent from 0.79 to
        // 1.21 and full at 0.3 and 1.7. The material curves drop between 1.9 and 2.1, so loose
        // surfaces lose the squeal but keep 0.4 of the scrub.
        return new SoundEventBuilder("Skid")
            .Loop(aside, 0.32f)
            .Volume("absSlipAngleInDeg", (6.5f, 0f), (11.5f, 0.6f), (18f, 1f))
            .Volume("absLateralVelocityInKmph", (2f, 0f), (9f, 1f))
            .Volume("material", (1.9f, 1f), (2.1f, 0f))
            .Pitch("absSlipAngleInDeg", (0f, 0.86f), (18f, 1.12f))
            .Loop(along, 0.32f)
            .Volume("slipRatio+1", (0.3f, 1f), (0.58f, 0.6f), (0.79f, 0f), (1.21f, 0f), (1.42f, 0.6f), (1.7f, 1f))
            .Volume("absLongitudinalVelocityInKmph", (4f, 0f), (14f, 1f))
            .Volume("material", (1.9f, 1f), (2.1f, 0f))
            .Pitch("slipRatio+1", (0f, 0.86f), (1f, 0.94f), (2f, 1.12f))
            .Loop(scrub.ToClip("scrub"), 0.3f)
            .Volume("absSlipAngleInDeg", (5.6f, 0f), (10f, 1f))
            .Volume("absLateralVelocityInKmph", (2f, 0f), (9f, 1f))
            .Volume("material", (1.9f, 1f), (2.1f, 0.4f))
            .Build(content);
    }

    private static SoundEvent Aero(ContentOutput content)
    {
        // The slow sine moves the band between 430 Hz and 610 Hz, so the wind does not sound
        // static.
        Wave wind = Wave.Noise(3.4f, 11).BandPass(time => 520f + 90f * MathF.Sin(time * 3.7f), 0.6f).Loop(0.4f).Normalize(0.7f);
        return new SoundEventBuilder("Aero")
            .Loop(wind.ToClip("wind"), 0.42f)
            .Volume("absVelocityInKmph", (40f, 0f), (140f, 0.18f), (330f, 1f))
            .Pitch("absVelocityInKmph", (0f, 0.6f), (330f, 1.5f))
            .Build(content);
    }

    private static SoundEvent Collision(ContentOutput content)
    {
        Wave boom = Wave.Make(0.5f, time => 95f - 60f * time).WithDecay(0.2f);
        // The cutoff falls from 4200 Hz to 1050 Hz at 0.7 s. A longer noise needs a gentler slope,
        // because this one reaches zero after about 0.93 s.
        Wave crash = Wave.Noise(0.7f, 13).LowPass(time => 4200f - 4500f * time).WithDecay(0.22f).Drive(2f).Mix(boom, 1.2f).Normalize(0.9f);
        Wave scrape = Wave.Noise(1.8f, 14).BandPass(time => 1900f + 500f * MathF.Sin(time * 41f), 2f).Drive(2f).Loop(0.2f).Normalize(0.7f);
        // The crash plays once, scaled by the speed into the obstacle. The scrape loops and
        // follows the speed along it.
        return new SoundEventBuilder("Collision")
            .Once(crash.ToClip("crash"), 0.95f)
            .Volume("normalVelocityInKmph", (2f, 0f), (12f, 0.35f), (70f, 1f))
            .Loop(scrape.ToClip("scrape"), 0.45f)
            .Volume("tangentialVelocityInKmph", (4f, 0f), (60f, 1f))
            .Pitch("tangentialVelocityInKmph", (0f, 0.7f), (250f, 1.25f))
            .Build(content);
    }

    private static SoundEvent Bump(ContentOutput content)
    {
        // The pitch falls from 80 Hz to 53 Hz over the 0.3 s and must stay above zero if the
        // length changes.
        Wave thump = Wave.Make(0.3f, time => 80f - 90f * time)
            .WithDecay(0.1f)
            .Mix(Wave.Noise(0.15f, 15).LowPass(700f).WithDecay(0.04f), 0.5f)
            .Normalize(0.9f);
        return new SoundEventBuilder("Suspension_Bump").Once(thump.ToClip("bump"), 0.6f).Build(content);
    }

    /// <summary>
    /// The two tones are a fifth apart, and the noise band between them adds breath.
    /// </summary>
    private static Wave Whistle() =>
        Wave.Make(2f, 3400f).Mix(Wave.Make(2f, 5100f), 0.4f).Mix(Wave.Noise(2f, 5).BandPass(3600f, 5f), 0.7f).Loop(0.2f).Normalize(0.6f);

    private static Wave Whine() =>
        Wave.Make(2f, 1150f, Tone.Triangle).Mix(Wave.Make(2f, 1725f), 0.5f).Mix(Wave.Make(2f, 2300f), 0.3f).Loop(0.1f).Normalize(0.6f);

    /// <summary>Creates the knocks of wheels on a kerb: ten per second, as at about 100 km/h.</summary>
    private static Wave Ribs()
    {
        Wave rib = Wave.Make(0.08f, time => 130f - 500f * time)
            .WithDecay(0.045f)
            .Mix(Wave.Noise(0.05f, 16).LowPass(900f).WithDecay(0.02f), 0.6f);
        Wave ribs = Wave.Silence(1f);
        // The last knock starts at 0.9 s and ends at 0.98 s, inside the second of silence. The
        // even count keeps strong and weak knocks alternating across the repetition.
        for (int i = 0; i < 10; i++)
            ribs = ribs.Mix(rib, i % 2 == 0 ? 1f : 0.8f, at: i * 0.1f);
        return ribs;
    }

    private static Wave Crackle(float seconds)
    {
        // The fixed seed places the same stones in every build.
        var random = new Random(17);
        float[] stones = new float[(int)(seconds * Wave.Rate)];
        for (int stone = 0; stone < 900; stone++)
        {
            // The margin of 600 leaves room for the 500 samples written below. The array must
            // therefore hold at least 600 samples.
            int at = random.Next(stones.Length - 600);
            // Multiplying two random numbers favours small values, so most stones are weak and few
            // come near 1.2.
            float strength = 0.2f + random.NextSingle() * random.NextSingle();
            float tone = 0.1f + random.NextSingle() * 0.35f;
            // After 500 samples the decay is below 0.001, so the cut is inaudible. Overlapping
            // stones add up.
            for (int i = 0; i < 500; i++)
                stones[at + i] += strength * MathF.Sin(i * tone) * MathF.Exp(-i / 70f);
        }
        return new Wave(stones).Mix(Wave.Noise(seconds, 18).LowPass(500f), 0.4f);
    }
}
