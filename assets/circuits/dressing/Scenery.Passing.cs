using Zorvik.Assets.Sounds;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Marks the objects close to the road that reflect the sound of a passing car's airflow.</summary>
internal sealed partial class Scenery
{
    /// <summary>An invisible marker for an object that reflects the sound. The object itself is elsewhere in the scene.</summary>
    private readonly SceneObject _passingSoundMarker = new("Passed");
    private readonly List<Vector3> _passingSoundPositions = [];

    /// <summary>Adds the sound for an object behind the barrier.</summary>
    private void AddPassingSoundBehindBarrier(int number, int side, float behind = 2f) =>
        AddPassingSound(number, side * (_road[number].HalfWidth + _sides.Barrier(number, side) + behind), 1.5f);

    /// <summary>Returns whether an object is close to the barrier.</summary>
    private bool IsBeside(int number, Vector3 foot, out int side)
    {
        const float near = 7f;
        float aside = Vector3.Dot(foot - _road[number].Position, _road[number].Right);
        side = aside < 0f ? -1 : 1;
        return MathF.Abs(aside) < _road[number].HalfWidth + _sides.Barrier(number, side) + near;
    }

    /// <param name="aside">From the middle of the road, in metres; negative on the left.</param>
    private void AddPassingSound(int number, float aside, float height)
    {
        number = _road.Wrap(number);
        Vector3 place = _road[number].Beside(aside);
        if (
            _passingSoundPositions.Exists(other =>
                (other - place).SquareLength < Surroundings.PassingSoundSpacing * Surroundings.PassingSoundSpacing
            )
        )
            return;
        _passingSoundPositions.Add(place);
        // Blocks store positions as they are before the block is bent and widened.
        var at = new Vector3(aside * TrackMaking.TemplateHalfRoad / _road[number].HalfWidth, height, number % TrunkPoints * _road.Step);
        var kind = new BlockModel
        {
            DeformPart = DeformPart.Road,
            DeformLocation = DeformLocation.LeftRight,
            BankName = Surroundings.PassingSoundMarker,
            IsLocator = true,
        };
        _track
            .Blocks[number / TrunkPoints]
            .Locators.AddModel(new AssetRef<SceneObject>(_passingSoundMarker), kind, Matrix4x4.Translate(at));
    }
}
