/*
 * Checks the particles that are drawn over the screen, from single attributes and effectors up to
 * a whole rainy circuit. An emitter gives particles their birth values, an updater runs its
 * effectors on them, and the system writes them into a mesh with four vertices per particle, whose
 * X and Z are screen coordinates. Time comes from the game clock, so a test first steps the game
 * and then updates the system. Effectors and emitter can also be called directly with a context
 * that holds the camera, the time and the time step.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.Tests.Tracks;

namespace Zorvik.Tests.Render;

public class ScreenParticleTests : GameTest
{
    private readonly ScreenParticleSystem _system = new();
    private readonly ScreenParticleEmitter _emitter = new() { ParticlesEmittedBySeconds = 4f, LifeTime = 0.5f };
    private readonly ScreenParticleUpdater _updater = new();
    private readonly ScreenParticleRuntimeContext _context = new();

    /// <summary>
    /// Uses steps of 0.125 s with 4 particles a second, so there are two steps between births, and
    /// a lifetime of four steps.
    /// </summary>
    [Fact]
    public void ParticlesAreBornMoveAndDie()
    {
        _emitter.Position.SetRange(new Vector2(0.2f, 0.6f), new Vector2(0.2f, 0.6f));
        _emitter.Size.SetRange(0.02f, 0.02f);
        _updater.Effectors.Add(Active(new ScreenParticleGravityOverLifeEffector(), static fall => fall.Gravity.SetConstant(-1f)));
        // This effector isn't activated, so it must not fade the particle: its alpha is still 1
        // when checked below.
        _updater.Effectors.Add(new ScreenParticleAlphaOverLife());
        _system.Initialize(2, _emitter, _updater);
        _system.Start();
        // The array is read again after each step, which works only because the system writes into
        // the same array.
        Vector3[] vertices = _system.ParticleMesh!.Vertices;

        // The first particle appears after more than 0.25 s, not after exactly 0.25 s.
        Step(2);
        Assert.Equal(default, vertices[0]);
        Step(1);
        // The corner lies one full size from the centre: 0.2 + 0.02 and 0.6 + 0.02. A quad is
        // therefore twice as wide as its size value.
        Roads.Near(new Vector3(0.22f, 0f, 0.62f), vertices[0]);
        Assert.Equal(1f, _system.ParticleMesh.Colors[0].A);
        Step(1);
        Assert.True(vertices[0].Z < 0.61f);
        _system.Pause(true);
        Vector3 before = vertices[0];
        // The game clock goes on during these steps, so it is the pause of the system itself that
        // keeps the particle in place.
        Step(3);
        Assert.Equal(before, vertices[0]);
        _system.Pause(false);
        // There is only room for two particles, so the third isn't emitted. The second is still visible.
        Step(3);
        // A dead particle is folded into the middle of the screen, unlike one that was never born,
        // whose vertices are still zero. Vertices 4 and 5 belong to the second particle, and they
        // differ because it still has an area.
        Assert.Equal(new Vector3(0.5f, 0f, 0.5f), vertices[0]);
        Assert.NotEqual(vertices[4], vertices[5]);
        _system.Stop();
        Step(1);
        Assert.False(_system.IsAlive);

        void Step(int count)
        {
            for (int i = 0; i < count; i++)
            {
                GameLoop.Step(0.125);
                _system.Update(null);
            }
        }
    }

    /// <summary>
    /// Negative or empty ranges must never give a division by zero or a particle that lives on.
    /// </summary>
    [Fact]
    public void NegativeRatesAndLifetimesGiveValidParticles()
    {
        _emitter.ParticlesEmittedBySeconds = -3f;
        _system.Initialize(1, _emitter, _updater);
        _system.Start();
        GameLoop.Step(0.5);
        _system.Update(null);
        Assert.Equal(default, _system.ParticleMesh!.Vertices[0]);

        var particle = new ScreenParticle(0) { BornTime = 1f, DeathTime = 1f };
        // Birth and death coincide, so the ratio jumps from 0 to 1 at that moment.
        Assert.Equal((0f, 1f), (particle.GetLifeRatio(0.5f), particle.GetLifeRatio(1f)));
        // A particle that was never emitted stays at 0, however late it is.
        Assert.Equal(0f, new ScreenParticle(0).GetLifeRatio(5f));
        _emitter.LifeTime = -1f;
        _emitter.Emit(_context, particle, 3f);
        // With a negative lifetime the particle is at the end of its life as soon as it is
        // emitted.
        Assert.Equal(1f, particle.GetLifeRatio(3f));
        var point = new ScreenParticleMinMaxFloat { Min = 2f, Max = 2f };
        Assert.Equal((0f, 1f), (point.GetRatio(1.9f), point.GetRatio(2f)));
    }

    [Fact]
    public void ParticlesAlignWithTheirDirectionAndAnimateTextureTiles()
    {
        var mesh = new ScreenParticleUpdatableMesh(1);
        var particle = new ScreenParticle(0)
        {
            Position = default,
            Size = new Vector2(0.02f, 0.03f),
            Stretch = 0.01f,
            Rotation = 90f,
        };
        particle.UpdateMesh(mesh, _context);
        // Without rotation the corner would be at (0.02, 0.03 + 0.01), as the stretch is added to
        // the height. A clockwise turn of 90 degrees makes (x, y) into (y, -x), which gives (0.04,
        // -0.02).
        Roads.Near(new Vector3(0.04f, 0f, -0.02f), mesh.Vertices[0]);

        // Angles are measured clockwise from straight down. The case without velocity comes last,
        // after 270, so it shows that the rotation is reset to 0 and not kept.
        _updater.Shape.AlignWithDirection = true;
        (Vector2 Velocity, float Angle)[] cases = [(Vector2.Down, 0f), (Vector2.Left, 90f), (Vector2.Right, 270f), (Vector2.Zero, 0f)];
        foreach ((Vector2 velocity, float angle) in cases)
        {
            particle.Velocity = velocity;
            _updater.Update(particle, _context);
            Assert.Equal(angle, particle.Rotation, 1e-3f);
        }

        ScreenParticleUVTilingOverLife tiles = Active(new ScreenParticleUVTilingOverLife(), static tiles =>
            tiles.UVTilesCount = new Vector2(4f, 2f)
        );
        particle.BornTime = 0f;
        particle.DeathTime = 1f;
        _context.SetContext(null, 0.95f, 0f);
        tiles.ApplyEffect(particle, _context);
        // There are 4 * 2 = 8 tiles, and 0.95 * 8 = 7.6 selects the last one, number 7. It is in
        // column 3 and row 1, so U goes from 0.75 to 1 and V from 0.5 to 1.
        Assert.Equal([new(1f, 1f), new(1f, 0.5f), new(0.75f, 1f), new(0.75f, 0.5f)], particle.Uvs1);
    }

    [Fact]
    public void WindAndAccelerationMoveParticles()
    {
        Camera camera = new SceneObject("eye").AddComponent<Camera>();
        _context.SetContext(camera, 0f, 0.1f);
        var particle = new ScreenParticle(0) { Position = new Vector2(0.5f, 0.9f), Size = new Vector2(0.3f, 0.4f) };
        var pushed = new ScreenParticleAccelerationFromAcceleration { CurrentAcceleration = Vector3.Right * 2f };
        pushed.Range.SetRange(Vector2.One, Vector2.One * 3f);
        pushed.Force.Type = ScreenParticleAttributeType.Range;
        pushed.Force.SetRange(2f, 4f);
        pushed.ApplyEffect(particle, _context);
        // Sideways, 2 lies halfway between 1 and 3, so the force is 3 and 0.5 * 3 with the
        // opposite sign gives -1.5. Upwards, 0 lies at -0.5 in the range and the force stays at
        // its minimum of 2, which gives 1.
        Assert.Equal(new Vector2(-1.5f, 1f), particle.Velocity);

        var wind = new ScreenParticleAccelerationFromWind { CurrentWind = 30f };
        wind.Wind.SetRange(0f, 60f);
        wind.WindOrigin.SetRange(new Vector2(0.5f, 0.5f), new Vector2(0.5f, 0.5f));
        wind.Force.Type = ScreenParticleAttributeType.Range;
        wind.ApplyEffect(particle, _context);
        // The particle is right above the wind's origin, so it is pushed straight up, away from
        // it. A wind of 30 is halfway between 0 and 60, hence 0.5.
        Assert.Equal(new Vector2(0f, 0.5f), particle.Acceleration);
    }

    /// <summary>On a rainy circuit, drops on the screen move faster at higher speed, and towards the outside in bends.</summary>
    [Fact]
    public void RainDropsOnTheScreenFollowTheCarsMotion()
    {
        SceneObject light = new Zorvik.Assets.Circuits.Landscape { Rain = 1f }.MakeLight();
        RainDropletPostProcess rain = light
            .GetComponent<TrackRenderSettings>()!
            ._postProcessEffects.OfType<RainDropletPostProcess>()
            .Single();
        Camera camera = new SceneObject("eye").AddComponent<Camera>();
        (float Aside, float Speed) still = Drive(0f, 0f);
        (float Aside, float Speed) fast = Drive(250f, 0f);
        (float Aside, float Speed) turning = Drive(150f, 25f);
        Assert.True(fast.Speed > still.Speed * 3f, $"{still.Speed} and {fast.Speed}");
        Assert.InRange(still.Aside, -0.01f, 0.01f);
        Assert.True(turning.Aside < -0.05f, $"{turning.Aside} screens a second in a bend to the right");

        // Returns the average sideways speed and the average speed of the drops after two seconds.
        (float, float) Drive(float kmph, float sideways)
        {
            // The same seed for each drive gives the same random sequence, so the drives differ
            // only by their speed and bend.
            SharedRandom.Seed(3);
            ScreenParticleUpdater updater = rain.ParticleUpdater;
            updater.Effectors.Content.OfType<ScreenParticleAccelerationFromWind>().Single().CurrentWind = kmph;
            ScreenParticleAccelerationFromAcceleration acceleration = updater
                .Effectors.Content.OfType<ScreenParticleAccelerationFromAcceleration>()
                .Single();
            acceleration.CurrentAcceleration = Vector3.Left * (sideways / 60f);
            // The three drives share one system and one updater, so each drive must set both
            // motion values and initialize the system again.
            _system.Initialize(rain.MaxParticles, rain.ParticleEmitter, updater);
            _system.Start();
            for (int i = 0; i < 120; i++)
                Frame();
            Vector2[] before = Places();
            Frame();
            // Multiplying by 60 turns the movement in one frame into screens per second. Unused
            // particles don't move and are left out. So are jumps of 5 screens a second or more,
            // as when a drop is born again elsewhere.
            Vector2[] moves =
            [
                .. Places().Zip(before, static (now, then) => (now - then) * 60f).Where(static move => move != default && move.Length < 5f),
            ];
            Assert.True(moves.Length > 20);

            // Pausing the game stops the clock.
            Clock.TimeScale = 0f;
            before = Places();
            Frame();
            Assert.Equal(before, Places());
            // The time scale is static, so it must be restored for the next drive.
            Clock.TimeScale = 1f;
            return (moves.Average(static move => move.X), moves.Average(static move => move.Length));
        }

        // Corners 0 and 3 are opposite each other, so their average is the centre of the quad,
        // whatever its rotation.
        Vector2[] Places() =>
            [
                .. _system
                    .ParticleMesh!.Vertices.Chunk(4)
                    .Select(static quad => new Vector2((quad[0].X + quad[3].X) / 2f, (quad[0].Z + quad[3].Z) / 2f)),
            ];

        void Frame()
        {
            GameLoop.Step(1.0 / 60);
            _system.Update(camera);
        }
    }

    [Fact]
    public void ParticleAttributeValueComesFromAConstantRangeOrCurve()
    {
        var number = new ScreenParticleAttributeFloat();
        number.SetConstant(7f);
        Assert.Equal(7f, number.GetValue(0.3f));
        number.Type = ScreenParticleAttributeType.Range;
        number.SetRange(2f, 4f);
        // The ratio is limited to 0 to 1 before it is used: -1 gives the minimum and 7 the
        // maximum.
        Assert.Equal([2f, 3f, 4f], new[] { -1f, 0.5f, 7f }.Select(number.GetValue));
        // Assigning the type also changes the curve: after 2 it has two keys, after Curve it has
        // none.
        number.Type = (ScreenParticleAttributeType)2;
        Assert.Equal((2, 0f), (number.Curve.Length, number.GetValue(1f)));
        number.Type = ScreenParticleAttributeType.Curve;
        Assert.Equal(0, number.Curve.Length);
        var pair = new ScreenParticleAttributeVector2 { Type = ScreenParticleAttributeType.Curve };
        Assert.Equal(Vector2.One, pair.GetValue(1f));
    }

    [Fact]
    public void ClonedUpdaterKeepsItsEffectors()
    {
        var holder = new SceneObject("holder");
        ScreenParticleUpdater stored = holder.AddComponent<Holder>()._updater;
        stored.Effectors.Add(Active(new ScreenParticleAccelerationFromWind(), static wind =>
            {
                wind.Wind.SetRange(1f, 9f);
                wind.Force.SetConstant(5f);
            }));
        stored.Effectors.Add(new ScreenParticleAlphaOverLife());
        // The clone must have effectors of its own with the same types, order, settings and active
        // state. Sharing them would let one copy change the other.
        ScreenParticleEffectorCollection copied = EngineObject.Clone(holder).GetComponent<Holder>()!._updater.Effectors;
        var wind = Assert.IsType<ScreenParticleAccelerationFromWind>(copied.Get(0));
        Assert.NotSame(stored.Effectors.Get(0), wind);
        Assert.True(wind.IsActive);
        Assert.Equal(9f, wind.Wind.Max);
        Assert.Equal(5f, wind.Force.GetValue(0f));
        Assert.False(Assert.IsType<ScreenParticleAlphaOverLife>(copied.Get(1)).IsActive);
    }

    /// <summary>
    /// Carries the updater in an authored field, so that cloning the scene object has to copy it.
    /// </summary>
    private sealed class Holder : Component
    {
        [Authored]
        internal ScreenParticleUpdater _updater = new();
    }

    /// <summary>
    /// Effectors are inactive when created, so a test that needs their effect must switch them on.
    /// The effector is returned to allow its use within an expression.
    /// </summary>
    private static T Active<T>(T effector, Action<T> set)
        where T : IScreenParticleEffector
    {
        effector.IsActive = true;
        set(effector);
        return effector;
    }
}
