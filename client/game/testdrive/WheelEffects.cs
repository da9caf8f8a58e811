using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Smoke from tyres that slide, dust and grass from wheels beside the road, marks where they slid, sparks along walls.</summary>
[FrameOrder(20)]
public sealed class WheelEffects : Engine.Component
{
    public const string Smoke = "Effects/TyreSmoke", Gravel = "Effects/Gravel", Grass = "Effects/Grass", Sparks = "Effects/Sparks";

    private const float MostSmoke = 46f, MostDust = 70f, MostGrass = 140f, FullDustSpeed = 22f, SparkSeconds = 0.12f;

    private sealed class Corner(Wheel wheel, ParticleSystem smoke, ParticleSystem gravel, ParticleSystem grass)
    {
        public readonly Wheel Wheel = wheel;
        public readonly ParticleSystem Smoke = smoke, Gravel = gravel, Grass = grass;
        public readonly SkidTrail Trail = new();
    }

    /// <summary>How much of what flies up is earth.</summary>
    private const float Earth = 0.4f;

    private readonly List<Corner> _corners = [];
    private CarDynamics _car = null!;
    private SkidMarks _marks = null!;
    private ParticleSystem? _sparks;
    private float _sparksLeft;

    protected override void OnFirstFrame()
    {
        _car = GetComponent<CarDynamics>()!;
        _marks = SceneObject.AddComponent<SkidMarks>();
        var course = Scenes.FindComponent<Course>();
        foreach (Wheel wheel in _car.GetWheels())
        {
            if (wheel.Transform?.FindChildRecursively("H_Fx_TireTouch", false) is not { } touch) continue;
            if (Make(Smoke, touch) is { } smoke && Make(Gravel, touch) is { } gravel && Make(Grass, touch) is { } grass)
            {
                if (course != null) Colour(gravel, course!.Gravel);
                if (course != null) Colour(grass, course!.Verge);
                _corners.Add(new Corner(wheel, smoke, gravel, grass));
            }
        }
        _sparks = Make(Sparks, Transform);
        _car.FxEventHandler += OnEffect;
    }

    protected override void OnFrame()
    {
        if (_car.IsSimulationPaused) return;
        float speed = _car.Velocity.Length;
        foreach (Corner corner in _corners)
        {
            Wheel wheel = corner.Wheel;
            TrackMaterialData? ground = wheel.IsOnGround ? wheel.GroundMaterialData : null;
            bool isPaved = ground is { MaterialCategory: TrackMaterialCategory.Road or TrackMaterialCategory.Rumble };
            bool isGravel = ground is not null && ground.MaterialName.Contains("Gravel", StringComparison.Ordinal);
            float slide = TyreSlide.Of(wheel, _car), stirred = Maths.Clamp01((speed + slide * 8f) / FullDustSpeed);
            Run(corner.Smoke, isPaved ? Maths.Clamp01(slide * 1.6f - 0.45f) * MostSmoke : 0f);
            Run(corner.Gravel, isGravel ? stirred * MostDust : 0f);
            Run(corner.Grass, ground is not null && !isPaved && !isGravel ? stirred * MostGrass : 0f);
            _marks.Draw(corner.Trail, wheel, isPaved ? slide : 0f);
        }
        _sparksLeft -= Clock.FrameTime;
        if (_sparks != null) Run(_sparks!, _sparksLeft > 0f ? 160f : 0f);
    }

    private void OnEffect(object? sender, BaseEventArgs effect)
    {
        if (_sparks == null || effect is not CollisionEventArgs { IsCollidingWall: true } collision) return;
        if (collision.TangentialVelocityInKmph < 25f && collision.NormalVelocityInKmph < 15f) return;
        _sparksLeft = SparkSeconds;
        Vector3 back = -_car.Velocity.Normalized + collision.Normal * 0.4f + Vector3.Up * 0.3f;
        _sparks!.Transform.SetPositionAndRotation(collision.Position, Quaternion.LookRotation(back));
    }

    private static ParticleSystem? Make(string path, Transform at)
    {
        if (Resources.Load<SceneObject>(path) is not { } template) return null;
        SceneObject effect = Clone(template, at);
        // Backwards and up.
        effect.Transform.LocalRotation = Quaternion.Euler(-28f, 180f, 0f);
        return effect.GetComponent<ParticleSystem>();
    }

    private static void Colour(ParticleSystem effect, Color ground) =>
        effect.SetStartColors(ground, Color.Lerp(ground, Color.Black, Earth));

    private static void Run(ParticleSystem effect, float rate)
    {
        effect.Rate = rate;
        if (rate > 0f && !effect.IsPlaying) effect.Play();
        else if (rate <= 0f && effect.IsPlaying) effect.Stop();
    }
}
