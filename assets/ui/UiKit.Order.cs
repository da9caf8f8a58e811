namespace Zorvik.Assets.Ui;

// The way of keys and gamepads through a screen.
public static partial class UiKit
{
    /// <summary>Keys and gamepads go from row to row; where rows hold several controls, the nearest one would leave some out.</summary>
    public static void ConnectRows(this VerticalLayout column) => ConnectRows([.. column.Transform]);

    /// <inheritdoc cref="ConnectRows(VerticalLayout)"/>
    /// <param name="places">From top to bottom. What of them holds no control is left out.</param>
    public static void ConnectRows(params Transform[] places)
    {
        Selectable[][] rows = [.. places.Select(static row => ControlsOf(row).ToArray()).Where(static row => row.Length > 0)];
        for (int row = 0; row < rows.Length; row++)
            for (int place = 0; place < rows[row].Length; place++)
                rows[row][place].Navigation = new Navigation
                {
                    Mode = NavigationMode.Explicit,
                    SelectOnUp = At(row - 1, place), SelectOnDown = At(row + 1, place),
                    SelectOnLeft = rows[row].ElementAtOrDefault(place - 1), SelectOnRight = rows[row].ElementAtOrDefault(place + 1),
                };

        Selectable? At(int row, int place) => rows.ElementAtOrDefault(row) is { } found ? found[Math.Min(place, found.Length - 1)] : null;
    }

    /// <summary>One row goes on in another, which lies to its right.</summary>
    public static void Join(Component left, Component right)
    {
        Selectable[] first = [.. ControlsOf(left.Transform)], second = [.. ControlsOf(right.Transform)];
        for (int i = 0; i < second.Length; i++)
            second[i].Navigation = first[^1].Navigation with
            {
                SelectOnLeft = i == 0 ? first[^1] : second[i - 1],
                SelectOnRight = second.ElementAtOrDefault(i + 1),
            };
        first[^1].Navigation = first[^1].Navigation with { SelectOnRight = second[0] };
    }

    /// <summary>What a control is made of isn't looked into. Whoever walks through a list scrolls it.</summary>
    private static IEnumerable<Selectable> ControlsOf(Transform place) =>
        place.GetComponent<Selectable>() is { } control ? control is ScrollBar ? [] : [control] : place.SelectMany(ControlsOf);
}
