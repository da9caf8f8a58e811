namespace Zorvik.Assets.Ui;

// Navigation with keys and gamepads.
public static partial class UiKit
{
    /// <summary>Lets keys and gamepads reach all controls of a column. Automatic navigation would skip some controls that share a row.</summary>
    public static void ConnectRows(this VerticalLayout column) => ConnectRows([.. column.Transform]);

    /// <inheritdoc cref="ConnectRows(VerticalLayout)"/>
    /// <param name="places">From top to bottom. Those without controls are skipped.</param>
    public static void ConnectRows(params Transform[] places)
    {
        Selectable[][] rows = [.. places.Select(static row => ControlsOf(row).ToArray()).Where(static row => row.Length > 0)];
        for (int row = 0; row < rows.Length; row++)
        {
            for (int place = 0; place < rows[row].Length; place++)
            {
                rows[row][place].Navigation = new Navigation
                {
                    Mode = NavigationMode.Explicit,
                    SelectOnUp = At(row - 1, place),
                    SelectOnDown = At(row + 1, place),
                    SelectOnLeft = rows[row].ElementAtOrDefault(place - 1),
                    SelectOnRight = rows[row].ElementAtOrDefault(place + 1),
                };
            }
        }

        Selectable? At(int row, int place) => rows.ElementAtOrDefault(row) is { } found ? found[Math.Min(place, found.Length - 1)] : null;
    }

    /// <summary>Lets keys move between two rows that are side by side.</summary>
    public static void Join(Component left, Component right)
    {
        Selectable[] first = [.. ControlsOf(left.Transform)];
        Selectable[] second = [.. ControlsOf(right.Transform)];
        for (int i = 0; i < second.Length; i++)
        {
            second[i].Navigation = first[^1].Navigation with
            {
                SelectOnLeft = i == 0 ? first[^1] : second[i - 1],
                SelectOnRight = second.ElementAtOrDefault(i + 1),
            };
        }
        first[^1].Navigation = first[^1].Navigation with { SelectOnRight = second[0] };
    }

    /// <summary>Returns the outermost controls of an object, without scroll bars. Lists scroll to the selected row anyway.</summary>
    private static IEnumerable<Selectable> ControlsOf(Transform place)
    {
        if (place.GetComponent<Selectable>() is not { } control)
            return place.SelectMany(ControlsOf);
        return control is ScrollBar ? [] : [control];
    }
}
