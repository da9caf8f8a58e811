using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Birds that sit in the grass beside the road until a car approaches.</summary>
internal sealed partial class Scenery
{
    private const int Flocks = 5;
    private const int FlockSize = 9;

    // In metres: how close a car comes before the birds fly away, and how far from the barrier they sit.
    private const float FlightDistance = 95f;
    private const float DistanceFromRail = 2.4f;

    private const float FlightTime = 6f;
    private const float Wingbeat = 0.3f;

    private void AddBirds()
    {
        if (_decor.IsStreet)
            return;
        Mesh bird = MakeBird();
        AnimationClip flight = MakeFlightClip();
        float apart = _road.Length / Flocks;
        for (int flock = 0; flock < Flocks; flock++)
        {
            int number = _road.IndexAt((flock + 0.6f) * apart);
            int side = flock % 2 == 0 ? 1 : -1;
            for (int tried = 0; tried < _road.Count && !CanHoldBirds(number, side); tried++)
                number++;
            Vector3 forward = _road[number].Forward;
            SceneObject birds = _root.Child(
                $"Birds {flock + 1}",
                _sides.Ground(number, side, _sides.Barrier(number, side) - DistanceFromRail)
            );

            // The birds fly ahead and away from the road.
            birds.Transform.LocalRotation = Quaternion.LookRotation(
                (forward with { Y = 0f }).Normalized + _road[number].Right * (side * 0.4f)
            );
            for (int i = 0; i < FlockSize; i++)
                birds.Child($"Bird {i}", GetBirdPosition(i, 0f)).WithMesh(bird, _materials.Matt);
            birds
                .With<Engine.ClipPlayer>(player =>
                {
                    player._clip = flight;
                    player._playsAutomatically = false;
                })
                .With<TrackAnimationTrigger>(static trigger =>
                {
                    trigger._distance = FlightDistance;
                    trigger._visibleOnStart = true;
                });
        }
    }

    /// <summary>Returns whether this is a straight with enough grass and no spectators.</summary>
    private bool CanHoldBirds(int number, int side) =>
        MathF.Abs(_road[number].Curvature) < 0.0015f && _sides.Barrier(number, side) > 2f * DistanceFromRail && !NeedsFence(number, side);

    /// <summary>Creates the animation in which the birds rise one after another and spread out.</summary>
    private static AnimationClip MakeFlightClip()
    {
        var clip = new AnimationClip("Flight");
        for (int i = 0; i < FlockSize; i++)
        {
            int bird = i;
            for (int axis = 0; axis < 3; axis++)
            {
                int along = axis;
                clip.SetCurve(
                    $"Bird {i}",
                    typeof(Transform),
                    $"localPosition.{"xyz"[axis]}",
                    AnimationCurve.Linear([
                        .. Enumerable
                            .Range(0, 13)
                            .Select(key => (key * FlightTime / 12f, GetBirdPosition(bird, key * FlightTime / 12f)[along])),
                    ])
                );
            }

            // From a distance, a beating wing seems to get shorter and longer.
            clip.SetCurve(
                $"Bird {i}",
                typeof(Transform),
                "localScale.x",
                AnimationCurve.Linear([
                    .. Enumerable
                        .Range(0, (int)(FlightTime / Wingbeat * 2f))
                        .Select(beat => (beat * Wingbeat / 2f, beat % 2 == bird % 2 ? 1f : 0.35f)),
                ])
            );
        }
        return clip;
    }

    private static Vector3 GetBirdPosition(int bird, float time)
    {
        var random = new Random(bird);
        Vector3 seat = new(random.NextSingle() * 3f - 1.5f, 0.15f, random.NextSingle() * 12f - 6f);
        float flown = MathF.Max(0f, time - random.NextSingle() * 0.7f);
        float aside = random.NextSingle() * 8f - 4f;
        return seat + new Vector3(aside * flown * 0.5f, 3.4f * flown + random.NextSingle() * flown, 2.5f * flown * flown);
    }

    /// <summary>Builds a white bird with dark wing tips.</summary>
    private static Mesh MakeBird()
    {
        var mesh = new MeshBuilder { Color = Palette.Paper };
        mesh.Add(Shapes.Box(0.13f, 0.12f, 0.42f), Matrix4x4.Identity);
        foreach (float side in new[] { -1f, 1f })
        {
            // The wings are raised from the body, and bent back in the middle.
            mesh.Color = Palette.Paper;
            mesh.Add(
                Shapes.Box(0.44f, 0.03f, 0.21f),
                Matrix4x4.Compose(new(side * 0.24f, 0.13f, 0.05f), Quaternion.Euler(0f, side * -12f, side * 28f), Vector3.One)
            );
            mesh.Color = Palette.Night;
            mesh.Add(
                Shapes.Box(0.34f, 0.03f, 0.13f),
                Matrix4x4.Compose(new(side * 0.58f, 0.21f, -0.03f), Quaternion.Euler(0f, side * 28f, side * -6f), Vector3.One)
            );
        }
        return mesh.Build("Bird");
    }
}
