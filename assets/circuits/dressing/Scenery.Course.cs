using Zorvik.Race;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Circuits;

/// <summary>Adds starting places, areas that detect corner cuts, and the colours of the ground.</summary>
internal sealed partial class Scenery
{
    private void AddCourse()
    {
        SceneObject grid = _root.Child("Grid");
        _root.With<GroundColors>(colors =>
        {
            colors._verge = _design.Landscape.Verge;
            colors._gravel = _design.Landscape.Gravel;
        });
        for (int place = 0; place < StartArea.GridPlaces; place++)
        {
            (Vector3 position, Quaternion rotation) = StartArea.GridPlace(_road, place);
            SceneObject node = grid.Child($"Place_{place}");
            node.Transform.SetPositionAndRotation(position, rotation);
        }
        AddCornerCuts();
        _root.With<StartingLocationsComponent>(places =>
            places._startTransforms = [.. Enumerable.Range(0, StartArea.GridPlaces).Select(grid.Transform.GetChild)]
        );
    }
}
