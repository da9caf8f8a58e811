/*
 * Marks all cars on a small map of the scene's Course, frame by frame. OnFirstFrame looks for the
 * Course and switches the whole map off if there is none. OnFrame gives the player his own marker
 * and each other car a copy from a list that grows when needed and is reused.
 */
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>A small map: the circuit, the player, and everyone else.</summary>
public sealed class CourseMap : Component
{
    [Authored] internal RawImage _map = null!;
    [Authored] internal UiRect _place = null!;

    /// <summary>Copied for each rival.</summary>
    [Authored] internal UiRect _rivalPlace = null!;

    private readonly List<UiRect> _rivalPlaces = [];
    private Course? _course;

    /// <summary>Without one the first car that a person drives.</summary>
    public Dynamics? Player { get; set; }

    protected override void OnFirstFrame()
    {
        _course = Scenes.FindComponent<Course>();
        if (_course == null) SceneObject.SetActive(false);
        else _map.Texture = _course!.Map;
    }

    protected override void OnFrame()
    {
        if (_course == null) return;
        int shown = 0;
        foreach (Dynamics car in DynamicsManager.Instance.DynamicsList)
        {
            // Once found, the player is kept; a later hero car doesn't replace him.
            if (Player is null && car.IsHero) Player = car;
            if (ReferenceEquals(car, Player)) continue;
            if (shown == _rivalPlaces.Count) _rivalPlaces.Add((UiRect)Clone(_rivalPlace.SceneObject, _rivalPlace.Parent).Transform);
            Mark(_rivalPlaces[shown++], car.Position);
        }
        // Copies beyond the number of rivals are hidden, not destroyed: with five copies and three
        // rivals, the last two go dark.
        for (int i = 0; i < _rivalPlaces.Count; i++)
            if (_rivalPlaces[i].SceneObject.ActiveSelf != i < shown) _rivalPlaces[i].SceneObject.SetActive(i < shown);
        if (Player is not null) Mark(_place, Player.Position);
    }

    private void Mark(UiRect mark, Vector3 place)
    {
        Vector2 at = _course!.OnMap(place), size = _map.UiRect.Rect.Size;
        mark.AnchoredPosition = new Vector2(at.X * size.X, at.Y * size.Y);
    }
}
