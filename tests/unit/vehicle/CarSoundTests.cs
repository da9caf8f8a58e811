/*
 * Feeds hand-made events to a car's Actor and checks the sound sources on its audio object.
 * MakeCar builds a car with five sound events whose clips are silent, and Make gives each looping
 * one a volume curve over a single parameter. The tests send events or call the Actor directly,
 * then read the outcome with StrengthOf or IsAudible, which both look up a source with Find.
 * StrengthOf runs a frame first; IsAudible doesn't.
 */
using Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Tests the sounds of a car. The volume of each looping sound follows one parameter, from 0 (silent) to 20 (full volume).</summary>
public sealed class CarSoundTests : EngineTest
{
    private readonly Actor _car = MakeCar();

    private static Actor MakeCar()
    {
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        Actor actor = RoadCar.Place(car, Vector3.Zero, 0f, RoadCar.MakePlain()).GetComponent<Actor>()!;
        SceneObject audio = new("audio");
        // The audio object stays inactive until the events are filled in, so the player isn't
        // active with an unfinished list.
        audio.SetActive(false);
        var player = audio.AddComponent<SoundEventPlayer>();
        player._events =
        [
            Make("Engine", "rpm"),
            Make("Skid", "brakingLevel"),
            Make("Rolling", "absVelocityInKmph"),
            Make("Collision", "material"),
            Make("GearBox_Shifting", "", loops: false),
        ];
        actor.AddSounds(audio);
        actor.AudioObject!.SetActive(true);
        return actor;
    }

    private static SoundEvent Make(string name, string followed, bool loops = true)
    {
        SoundEvent sound = DataAsset.Create<SoundEvent>();
        sound.Name = name;
        // The clip bears the name of the event, because Find recognises a source by the name of
        // its clip.
        var layer = new SoundLayer { _clip = new SoundClip(name, new float[9600]), _loops = loops };
        // An empty parameter name leaves the layer without a volume curve, as for the gear change.
        if (followed.Length > 0)
            layer._volumes.Add(new SoundCurve(followed, AnimationCurve.Linear((0f, 0f), (20f, 1f))));
        sound._layers.Add(layer);
        return sound;
    }

    [Fact]
    public void CollisionSoundDependsOnMaterial()
    {
        TrackMaterialData wood = new() { MaterialName = "Block_col_Wood" };
        TrackMaterialData gravel = new() { MaterialName = "Block_col_Gravel" };
        Assert.Equal(13.5f, Hear(CollisionType.Impact, wood));
        Assert.Equal(4.5f, Hear(CollisionType.Friction, gravel));
        // The end of a contact doesn't change the sound, but it changes the collision material.
        Assert.Equal(4.5f, Hear(CollisionType.Exit, wood));
        Assert.Equal("Block_col_Wood", _car.CollisionMaterialName);
        Assert.Equal(0.5f, Hear(CollisionType.Impact, new TrackMaterialData { MaterialName = "Custard" }));
        // With another car as opponent, the same wood gives 9.5 instead of 13.5: the opponent
        // counts, not the wall material alone.
        Assert.Equal(9.5f, Hear(CollisionType.Impact, wood, MakeCar().Dynamics));

        float Hear(CollisionType type, TrackMaterialData surface, Dynamics? other = null)
        {
            _car.HandleDynamicsFxEvent(
                null,
                new CollisionEventArgs(_car.Dynamics)
                {
                    CollisionType = type,
                    WallMaterialData = surface,
                    OpponentDynamics = other,
                }
            );
            return StrengthOf(_car, "Collision");
        }
    }

    [Fact]
    public void PlayingEngineSoundCanBeRestarted()
    {
        Assert.True(_car.TryPlayEngineSound("Engine"));
        Assert.False(_car.TryPlayEngineSound("Engine"));
        SoundSource engine = _car.AudioObject!.GetComponent<SoundSource>()!;
        // These frames move the playback time above zero, or a restart couldn't make it smaller.
        StepFrames(5);
        float played = engine.Time;
        _car.RestartEngineSound();
        Assert.True(engine.Time < played, $"{engine.Time} after {played}");
    }

    [Fact]
    public void StandingCarHasBrakeSoundButNoTyreSound()
    {
        var axle = new AxleEventArgs { LongitudinalVelocityInKmph = 15f, BrakingLevel = 8f };
        _car.HandleDynamicsFxEvent(null, axle);
        Assert.Equal((0f, 8f), (StrengthOf(_car, "Rolling"), StrengthOf(_car, "Skid")));
        // 4 m/s is 14.4 km/h, yet the strength becomes 15: the car's own velocity decides whether
        // the tyres are heard, the event how loudly.
        _car.Dynamics.Velocity = Vector3.Forward * 4f;
        _car.HandleDynamicsFxEvent(null, axle);
        Assert.Equal(15f, StrengthOf(_car, "Rolling"));
    }

    /// <summary>After a wheel has left the ground, the tyres stay audible for 0.3 s.</summary>
    [Fact]
    public void TyreSoundEndsShortlyAfterWheelLeavesGround()
    {
        _car.Dynamics.Velocity = Vector3.Forward * 4f;
        _car.HandleDynamicsFxEvent(null, new AxleEventArgs { LongitudinalVelocityInKmph = 15f });
        Assert.Equal(
            [15f, 0f],
            ((int[])[10, 20]).Select(frames =>
            {
                // The second count continues the same drive, and StrengthOf adds a frame to each
                // reading. At 60 frames per second, the readings fall at 11 frames (0.18 s) and 32
                // frames (0.53 s), on either side of the limit. No axle event is sent in between,
                // as for a wheel in the air.
                for (int i = 0; i < frames; i++)
                {
                    _car.TryHandleAeroSound(new AeroEventArgs());
                    GameLoop.Step();
                }
                return StrengthOf(_car, "Rolling");
            })
        );
    }

    [Fact]
    public void PausingTheSoundOfACarDoesNotMuteOtherCars()
    {
        Actor other = MakeCar();
        var engine = new EngineEventArgs { State = EngineState.Started, Rpm = 10f };
        foreach (Actor car in new[] { _car, other })
            car.HandleDynamicsFxEvent(null, engine);
        _car.HasSoundPaused = true;
        // Another engine event comes before the check, so a paused car must also ignore an event
        // that would otherwise play its sound.
        _car.HandleDynamicsFxEvent(null, engine);
        Assert.Equal((false, true), (IsAudible(_car, "Engine"), IsAudible(other, "Engine")));
        _car.HasSoundPaused = false;
        _car.HandleDynamicsFxEvent(null, engine);
        Assert.True(IsAudible(_car, "Engine"));
        engine.State = EngineState.Stopped;
        _car.HandleDynamicsFxEvent(null, engine);
        Assert.False(IsAudible(_car, "Engine"));

        // Without a bundled sound, the stop flag can't be set and still reads false.
        other.HasBundledSound = false;
        other.HasSoundStopped = true;
        Assert.False(other.HasSoundStopped);
    }

    /// <summary>A gear change ends before its sound does.</summary>
    [Fact]
    public void GearShiftSoundFinishesUnlessCarSoundStops()
    {
        var gears = new GearBoxEventArgs { State = GearBoxState.ShiftingUp };
        _car.HandleDynamicsFxEvent(null, gears);
        gears.State = GearBoxState.Drive;
        _car.HandleDynamicsFxEvent(null, gears);
        Assert.True(IsAudible(_car, "GearBox_Shifting"));
        _car.TryStopSound();
        Assert.False(IsAudible(_car, "GearBox_Shifting"));
    }

    private static float StrengthOf(Actor car, string sound)
    {
        StepFrames(1);
        // Undoes the curve from Make: a volume of 0.675 gives 13.5. Rounding removes the float
        // error, so that the tests can compare exact values.
        return MathF.Round(Find(car, sound).Volume * 20f, 3);
    }

    private static bool IsAudible(Actor car, string sound) => Find(car, sound).IsPlaying;

    /// <summary>
    /// If no clip has that name, the result is null despite the return type, and the caller fails
    /// with a NullReferenceException.
    /// </summary>
    private static SoundSource Find(Actor car, string sound) =>
        Array.Find([.. car.AudioObject!.GetComponents<SoundSource>()], source => source.Clip!.Name == sound)!;
}
