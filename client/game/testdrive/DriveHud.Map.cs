/*
 * Places the HUD's own car and its rivals on the circuit's small map. DrawMap hands each other car
 * in the DynamicsManager's list a marker copied on demand and reused later, and Mark scales the
 * course's 0 to 1 position to the image's size. Both need the car and course that Show sets.
 */
using Zorvik.Vehicle;

namespace Zorvik.Driving;

// A small map: the circuit, the player, and everyone else.
public sealed partial class DriveHud
{
    [Authored] internal RawImage _map = null!;
    [Authored] internal UiRect _place = null!;

    /// <summary>Copied for each rival.</summary>
    [Authored] internal UiRect _rivalPlace = null!;

    private readonly List<UiRect> _rivalPlaces = [];

    private void DrawMap()
    {
        List<Dynamics> cars = DynamicsManager.Instance.DynamicsList;
        int shown = 0;
        foreach (Dynamics car in cars)
        {
            if (ReferenceEquals(car, _car)) continue;
            if (shown == _rivalPlaces.Count) _rivalPlaces.Add((UiRect)Clone(_rivalPlace.SceneObject, _rivalPlace.Parent).Transform);
            Mark(_rivalPlaces[shown++], car.Position);
        }
        // Markers left over from a fuller field are hidden and kept for reuse.
        for (int i = 0; i < _rivalPlaces.Count; i++)
            if (_rivalPlaces[i].SceneObject.ActiveSelf != i < shown) _rivalPlaces[i].SceneObject.SetActive(i < shown);
        Mark(_place, _car!.Position);
    }

    private void Mark(UiRect mark, Vector3 place)
    {
        Vector2 at = _course.OnMap(place), size = _map.UiRect.Rect.Size;
        mark.AnchoredPosition = new Vector2(at.X * size.X, at.Y * size.Y);
    }
}
