/*
 * Runs the particle effects and skid marks of one car. The first frame clones the effect
 * templates, once per wheel for rolling and sliding and once per car for scraping, and files them
 * by ground or wall material. Each later frame turns speed and slide into a share of the full rate
 * for every wheel's effects and passes the slide on to SkidMarks. Sparks are set off by collision
 * events and run out by a timer.
 */
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Smoke from tyres that slide, dust and grass from wheels beside the road, marks where they slid, sparks along walls.</summary>
[FrameOrder(20)]
public sealed class WheelEffects : Engine.Component
{
    private const float FullDustSpeed = 22f, SparkSeconds = 0.12f;

    /// <summary>An effect on this car, with the rate of its template as the most.</summary>
    private sealed class Effect(ParticleSystem particles)
    {
        public readonly ParticleSystem Particles = particles;
        /// <summary>
        /// Read once at creation, because Run overwrites the rate of the particles.
        /// </summary>
        private readonly float _most = particles.Rate.Max;

        public void Run(float share)
        {
            Particles.Rate = _most * share;
            // Play and Stop are called only on a change, while the rate follows the share each
            // frame.
            if (share > 0f && !Particles.IsPlaying) Particles.Play();
            else if (share <= 0f && Particles.IsPlaying) Particles.Stop();
        }
    }

    /// <summary>
    /// One wheel with its trail and the two effects that ran last, which it must remember to stop
    /// them when the ground changes.
    /// </summary>
    private sealed class Corner(Wheel wheel, Dictionary<string, Effect> rolling, Dictionary<string, Effect> sliding)
    {
        public readonly Wheel Wheel = wheel;
        public readonly SkidTrail Trail = new();

        private Effect? _rolling, _sliding;

        public void Run(string ground, float rollingShare, float slidingShare)
        {
            Run(ref _rolling, rolling.GetValueOrDefault(ground), rollingShare);
            Run(ref _sliding, sliding.GetValueOrDefault(ground), slidingShare);
        }

        private static void Run(ref Effect? last, Effect? now, float share)
        {
            // On new ground the old effect is no longer driven by anyone, so it is stopped here.
            // Materials that share a template share the Effect too, and then nothing is
            // interrupted. A material without an effect gives null, and only the stopping remains.
            if (last != now) last?.Run(0f);
            now?.Run(share);
            last = now;
        }
    }

    /// <summary>How much of what flies up is earth.</summary>
    private const float Earth = 0.4f;

    private readonly List<Corner> _corners = [];
    private CarDynamics _car = null!;
    private SkidMarks _marks = null!;
    private Dictionary<string, Effect> _scraping = [];
    private Effect? _sparks;
    private float _sparksLeft;

    protected override void OnFirstFrame()
    {
        _car = GetComponent<CarDynamics>()!;
        // One component draws for all wheels; what tells their marks apart is the trail in each
        // Corner.
        _marks = SceneObject.AddComponent<SkidMarks>();
        var course = Scenes.FindComponent<Course>();
        var rolling = new Dictionary<string, ParticleSystem>();
        var sliding = new Dictionary<string, ParticleSystem>();
        var scraping = new Dictionary<string, ParticleSystem>();
        RaceFxManager.FillMaterialGroundFxMap(rolling);
        RaceFxManager.FillMaterialDriftFxMap(sliding);
        RaceFxManager.FillMaterialCollisionFxMap(scraping);
        // A wheel without this child gets no Corner, and so neither effects nor marks.
        foreach (Wheel wheel in _car.GetWheels())
            if (wheel.Transform?.FindChildRecursively("H_Fx_TireTouch", false) is { } touch)
                _corners.Add(new Corner(wheel, Make(rolling, touch, course), Make(sliding, touch)));
        _scraping = Make(scraping, Transform);
        // Comes after the map for scraping is filled, since OnEffect looks its sparks up there.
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
            // Sliding stirs up dust even at low speed: a speed of 10 with a slide of 0.5 gives (10
            // + 4) / 22 = 0.64.
            float slide = TyreSlide.Of(wheel, _car), stirred = Maths.Clamp01((speed + slide * 8f) / FullDustSpeed);
            // Smoke needs a slide above about 0.28 and is full from about 0.91; 0.6 gives 0.96 -
            // 0.45 = 0.51.
            corner.Run(ground?.MaterialName ?? "", stirred, Maths.Clamp01(slide * 1.6f - 0.45f));
            // Off the paved surface or in the air the slide counts as 0, which ends the mark.
            _marks.Draw(corner.Trail, wheel, isPaved ? slide : 0f);
        }
        // Each new contact sets the time back to 0.12 s, so sparks last through a long scrape and
        // stop soon after it.
        _sparksLeft -= Clock.FrameTime;
        _sparks?.Run(_sparksLeft > 0f ? 1f : 0f);
    }

    private void OnEffect(object? sender, BaseEventArgs effect)
    {
        if (effect is not CollisionEventArgs { IsCollidingWall: true } collision || !_scraping.TryGetValue(collision.MaterialName, out Effect? sparks))
            return;
        // One of the two speeds is enough: scraping along at 25 km/h or pushing in at 15 km/h.
        if (collision.TangentialVelocityInKmph < 25f && collision.NormalVelocityInKmph < 15f) return;
        // OnFrame drives only the current sparks, so those of another wall material must be
        // stopped before they are replaced.
        if (_sparks != sparks) _sparks?.Run(0f);
        _sparks = sparks;
        _sparksLeft = SparkSeconds;
        // Against the direction of travel, tilted along the collision normal and a little upwards.
        Vector3 back = -_car.Velocity.Normalized + collision.Normal * 0.4f + Vector3.Up * 0.3f;
        _sparks.Particles.Transform.SetPositionAndRotation(collision.Position, Quaternion.LookRotation(back));
    }

    /// <summary>One of each template, whatever materials share it.</summary>
    private static Dictionary<string, Effect> Make(Dictionary<string, ParticleSystem> templates, Transform at, Course? course = null)
    {
        // Keyed by template, so that materials with the same one get the same Effect rather than a
        // clone each.
        var made = new Dictionary<ParticleSystem, Effect>();
        var byMaterial = new Dictionary<string, Effect>();
        foreach ((string material, ParticleSystem template) in templates)
        {
            if (!made.TryGetValue(template, out Effect? effect))
            {
                made[template] = effect = new Effect(Clone(template, at));
                // Backwards and up.
                effect.Particles.Transform.LocalRotation = Quaternion.Euler(-28f, 180f, 0f);
                // Only the rolling effects are made with a course and take its colours; the others
                // keep those of their template. Where materials share a template, the first one
                // decides between gravel and verge.
                if (course != null) Colour(effect.Particles, material.Contains("Gravel", StringComparison.Ordinal) ? course!.Gravel : course!.Verge);
            }
            byMaterial[material] = effect;
        }
        return byMaterial;
    }

    /// <summary>
    /// The start colours run from the ground's own to one that is 40% of the way to black.
    /// </summary>
    private static void Colour(ParticleSystem effect, Color ground) =>
        effect.SetStartColors(ground, Color.Lerp(ground, Color.Black, Earth));
}
