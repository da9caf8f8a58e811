/*
 * Tests how a particle system emits, ages, moves, draws and loads its particles by stepping the
 * game loop by hand. The constructor gives each test a stopped system from Make; a test changes
 * its settings, starts it and calls Run, which counts in tenths of a second. The first step after
 * Play doesn't advance the particles yet, so Run(6) brings a new system to 0.5 s. Later checks in
 * a test build on the state that earlier ones left.
 */
using Zorvik.Assets;
using Zorvik.Assets.Effects;

namespace Zorvik.Tests.Particles;

public sealed class ParticleTests : EngineTest
{
    private sealed class Templates : ContentPiece
    {
        public override void Build(ContentOutput content) =>
            content.Resource("Fx/Smoke", ParticleRecipes.TyreSmoke("Smoke", Color.White).SceneObject);
    }

    private readonly ParticleSystem _system;

    public ParticleTests() => _system = Make("system");

    /// <summary>Creates a system that emits ten particles per second. Each particle lives for one second and flies at 1 m/s along z.</summary>
    private static ParticleSystem Make(string name)
    {
        var holder = new SceneObject(name);
        // The object is inactive while its settings change, so activation finds them complete,
        // with PlaysOnActivation already turned off.
        holder.SetActive(false);
        var system = holder.AddComponent<ParticleSystem>();
        system.Rate = 10f;
        system.StartLifetime = 1f;
        system.StartSpeed = 1f;
        system.StartSize = 0.5f;
        system.Shape = ParticleShape.Point;
        system.PlaysOnActivation = false;
        system.Duration = 2f;
        holder.SetActive(true);
        return system;
    }

    private static void Run(int tenths)
    {
        for (int i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    /// <summary>
    /// GetParticles fills the array and returns the count, and the slice drops the unused rest. The
    /// array has room for MaxParticles, so no living particle is missed.
    /// </summary>
    private Particle[] Living
    {
        get
        {
            var all = new Particle[_system.MaxParticles];
            return all[.._system.GetParticles(all)];
        }
    }

    [Fact]
    public void RateBurstsAndMaximumDecideTheNumberOfParticles()
    {
        _system.Bursts.Add(new ParticleBurst(0f, 5f));
        _system.Bursts.Add(new ParticleBurst(0.5f, 3f));
        _system.Play();
        Run(1);
        Assert.Equal(5, _system.ParticleCount);
        // The first step gave only the burst of 5, and four more at 10 per second add 4. The step
        // after that reaches 0.5 s and adds 1 plus the burst of 3, which makes 13. The tolerance
        // of 1 allows for rounding at a step's edge.
        Run(4);
        Assert.Equal(9, _system.ParticleCount, 1.0);
        Run(1);
        Assert.Equal(13, _system.ParticleCount, 1.0);
        Run(10); // Only the particles of the last second are left.
        Assert.Equal(10, _system.ParticleCount, 1.0);
        Run(5); // The second loop begins with its burst.
        Assert.Equal(15, _system.ParticleCount, 1.0);
        _system.Rate = 500f;
        _system.MaxParticles = 50;
        Run(3);
        Assert.Equal(50, _system.ParticleCount);
        _system.SimulationSpeed = 4f;
        _system.Rate = 0f;
        _system.Bursts.Clear();
        // At four times the speed, three steps are 1.2 s, longer than the lifetime of 1 s. Nothing
        // new comes out, so all particles are gone.
        Run(3);
        Assert.Equal(0, _system.ParticleCount);
    }

    [Fact]
    public void PlayPauseAndStopIncludeChildSystems()
    {
        ParticleSystem child = Make("child");
        // The object in between has no particle system, so calls on the parent must reach past it.
        child.Transform.SetParent(new SceneObject("between").Transform);
        child.Transform.Parent!.SetParent(_system.Transform);
        child.Loops = false;
        child.Duration = 0.3f;
        Assert.True(_system.IsStopped && !_system.IsAlive());

        _system.Play();
        Run(3);
        Assert.True(_system.IsPlaying && child.IsPlaying && child.IsEmitting);
        // At about 0.6 s the child is past its duration of 0.3 s, but its last particles live
        // until about 1.3 s. The eight steps after this outlast them.
        Run(4);
        Assert.True(child.IsPlaying && !child.IsEmitting, "what has ended plays on until its last particle is gone");
        Run(8);
        Assert.True(child.IsStopped && _system.IsPlaying);

        _system.Pause();
        int count = _system.ParticleCount;
        float time = _system.Time;
        Run(5);
        Assert.True(_system.IsPaused);
        Assert.False(_system.IsPlaying);
        Assert.Equal(count, _system.ParticleCount);
        Assert.Equal(time, _system.Time);
        _system.Play(withChildren: false);
        Run(2);
        Assert.True(_system.Time > time && child.IsPaused);

        _system.Stop();
        // Stop only ends the emission. The living particles remain for at most 1 s, so they are
        // gone 1.2 s later.
        Assert.True(_system.IsStopped && child.IsStopped && _system.IsAlive() && _system.ParticleCount > 0);
        Run(12);
        Assert.False(_system.IsAlive());
        _system.Play();
        Run(5);
        _system.Clear();
        Assert.Equal((0, true), (_system.ParticleCount, _system.IsPlaying));
        Run(3);
        _system.Stop(clear: true);
        Assert.False(_system.IsAlive());

        // Activation starts this system but not its child, whose own PlaysOnActivation is false.
        _system.PlaysOnActivation = true;
        _system.SceneObject.SetActive(false);
        _system.SceneObject.SetActive(true);
        Assert.True(_system.IsPlaying && child.IsStopped);
    }

    [Fact]
    public void ParticlesCanBeReadAndReplaced()
    {
        // Initializers run from top to bottom. The scalar angular velocity and rotation set only
        // z, so they follow the 3D values: (1, 2, 0) and then 3 give (1, 2, 3).
        var written = new Particle
        {
            AngularVelocity3D = new Vector3(1f, 2f, 0f),
            AngularVelocity = 3f,
            AxisOfRotation = Vector3.Right,
            RemainingLifetime = 0.5f,
            Position = new Vector3(4f, 5f, 6f),
            RandomSeed = 77u,
            Rotation3D = new Vector3(7f, 8f, 0f),
            Rotation = 9f,
            StartColor = new Color32(1, 2, 3, 4),
            StartLifetime = 2f,
            StartSize = 0.25f,
            Velocity = new Vector3(10f, 0f, 0f),
        };
        _system.Pause();
        _system.SetParticles([written, written with { Position = default }]);
        Run(2);
        Assert.Equal([written, written with { Position = default }], Living);
        Assert.Equal(new Vector3(1f, 2f, 3f), Living[0].AngularVelocity3D);
        Assert.Equal(new Vector3(7f, 8f, 9f), Living[0].Rotation3D);

        _system.Rate = 0f;
        _system.Play();
        // Only the second step moves the particle, by 0.1 s: x = 4 + 10 × 0.1 = 5, lifetime = 0.5
        // - 0.1 = 0.4, rotation = 9 + 3 × 0.1 = 9.3.
        Run(2);
        Particle moved = Living[0];
        Assert.Equal(new Vector3(5f, 5f, 6f), moved.Position);
        Assert.Equal(0.4f, MathF.Round(moved.RemainingLifetime, 4));
        Assert.Equal(9.3f, MathF.Round(moved.Rotation, 4));
        Run(5);
        Assert.Empty(Living);
        _system.MaxParticles = 1;
        _system.SetParticles([written, written]);
        Assert.Single(Living);
    }

    [Fact]
    public void GravityDragAndSpaceMoveParticles()
    {
        _system.Transform.SetPositionAndRotation(new Vector3(1f, 2f, 3f), Quaternion.Euler(0f, 90f, 0f));
        _system.Rate = 0f;
        _system.Gravity = 0.5f;
        _system.Bursts.Add(new ParticleBurst(0f, 1f));
        _system.Play();
        Run(1);
        // The particle flies in world space, so moving the system doesn't drag it along. The
        // rotation turned its velocity from z to x: 1 + 1 × 0.5 = 1.5.
        _system.Transform.Position = new Vector3(100f, 0f, 0f);
        Run(5);
        Vector3 at = Living[0].Position;
        Assert.Equal(1.5f, at.X, 1e-3f);
        Assert.Equal(2f - 0.5f * 9.81f * 0.15f, at.Y, 1e-2f); // With steps of 0.1 s, particles fall a little further than in reality.
        Assert.Equal(3f, at.Z, 1e-3f);

        _system.Stop(clear: true);
        _system.Space = ParticleSpace.Local;
        _system.Gravity = 0f;
        _system.Drag = 2f;
        _system.Play();
        // Playing after a clearing stop begins at time 0, so the burst fires again. Position and
        // velocity are now relative to the system, and a drag of 2 for 0.5 s leaves e^-1 of the
        // speed. Bounds stay in world space.
        Run(6);
        Assert.Equal(default, Living[0].Position with { Z = 0f });
        Assert.Equal(MathF.Exp(-1f), Living[0].Velocity.Z, 1e-3f);
        Assert.True((_system.Bounds.Center - new Vector3(100f, 0f, 0f)).Length < 1f);
    }

    [Fact]
    public void FastEmitterLeavesAnEvenTrail()
    {
        _system.Rate = 100f;
        _system.StartSpeed = 0f;
        _system.Play();
        Run(1);
        for (int i = 1; i <= 5; i++)
        {
            // The system jumps 6 m per step and emits 10 particles in it. Spread over the path,
            // they are 0.6 m apart; emitted in one place per step, they would leave gaps of 6 m.
            _system.Transform.Position = new Vector3(i * 6f, 0f, 0f);
            Run(1);
        }
        float[] places = [.. Living.Select(static particle => particle.Position.X).Order()];
        Assert.Equal(50, places.Length, 1.0);
        Assert.True(places.Zip(places.Skip(1)).All(static pair => pair.Second - pair.First < 1.5f));
    }

    [Fact]
    public void ParticleSystemIsDrawnInOneCallOnlyWhileParticlesLive()
    {
        var camera = new SceneObject("eye").AddComponent<Camera>();
        camera.Transform.Position = new Vector3(0f, 0f, -10f);
        var device = (RecordingDevice)GraphicsDevice.Current;
        Run(2);
        Assert.Empty(device.Draws);
        Assert.Equal(0, Renderer.AllEnabled.Length);

        // A paused system is still drawn, but it neither emits nor ages, so just the three
        // particles set here have a size in the mesh.
        _system.Pause();
        var particle = new Particle
        {
            StartLifetime = 1f,
            RemainingLifetime = 1f,
            StartSize = 2f,
            StartColor = Color.White,
        };
        _system.SetParticles([
            particle with
            {
                Position = Vector3.Forward,
            },
            particle with
            {
                Position = Vector3.Forward * 5f,
            },
            particle with
            {
                Position = Vector3.Back,
            },
        ]);
        Run(1);
        Mesh mesh = Assert.Single(device.Draws).Mesh;
        // The farthest particle comes first, and unused particles have no size.
        Assert.Equal([5f, 1f, -1f], mesh.Vertices.Take(12).Where(static (_, i) => i % 4 == 0).Select(static corner => corner.Z));
        Assert.Equal([1f, 1f, 1f, 0f], mesh.GetUv4(0).Take(16).Where(static (_, i) => i % 4 == 0).Select(static shape => shape.Z));
        _system.Clear();
        Run(1);
        Assert.Empty(device.Draws);
        Assert.Equal(0, Renderer.AllEnabled.Length);
    }

    [Fact]
    public void RunningParticleSystemsAllocateNothing()
    {
        new SceneObject("eye").AddComponent<Camera>().Transform.Position = new Vector3(0f, 0f, -10f);
        ParticleSystem smoke = ParticleRecipes.TyreSmoke("smoke", Color.White);
        // The warm-up lets one-time allocations happen before the measurement, and the sleep gives
        // background compilation time to finish.
        StepFrames(300);
        Thread.Sleep(100);
        StepFrames(50);
        Assert.Equal(0, Allocations.Of(() => StepFrames(50)));
        Assert.True(smoke.ParticleCount > 20);
    }

    [Fact]
    public void LoadedParticleTemplateUsesTheSharedMaterial()
    {
        string folder = Path.Combine(DataFolder, "content");
        Assert.Empty(AssetsBuilder.Build(folder, [typeof(Templates), typeof(ParticleLook)]).EmptyReferences);
        // The game loop restarts with the built folder as its content, so the template is loaded
        // from there. Nothing calls Play: the clone starts on its own.
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = folder });
        ParticleSystem smoke = EngineObject.Clone(Resources.Load<SceneObject>("Fx/Smoke")!).GetComponent<ParticleSystem>()!;
        Run(5);
        Assert.True(smoke.ParticleCount > 5);
        Assert.Same(Resources.Load<Material>("Particles/Cloud"), smoke.SharedMaterial);
        Assert.Equal(128, smoke.SharedMaterial!.MainTexture!.Width);
        Assert.Equal("Engine/Particles", smoke.SharedMaterial.Shader.Name);
        Assert.Equal(4f, smoke.SizeOverLife!.Evaluate(1f));
    }
}
