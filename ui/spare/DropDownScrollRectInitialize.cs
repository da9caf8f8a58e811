/*
 * Positions a list each time it is enabled so that the chosen option appears at the top, middle or
 * bottom of the view. OnEnable logs the first missing requirement, or adds one item height per
 * option before the chosen one to the offset from FindOffset.
 */
namespace Zorvik.UI;

/// <summary>Scrolls an opened list of options to the selected one.</summary>
public sealed class DropDownScrollRectInitialize : Component
{
    public enum ValuePosition
    {
        Top = 0,
        Middle = 1,
        Bottom = 2,
    }

    [Authored]
    internal DropDown? _dropDown;

    /// <summary>The rectangle that is scrolled.</summary>
    [Authored]
    internal UiRect? _rootTransfom;

    [Authored]
    internal UiRect? _dropDownItem;

    [Authored]
    internal ValuePosition _initialPos = ValuePosition.Middle;

    protected override void OnEnable()
    {
        if (_rootTransfom == null)
            LogProblem("Root transform is not set");
        else if (_dropDown == null)
            LogProblem("DropDown is not set");
        else if (_dropDownItem == null)
            LogProblem("DropDown Item is not set");
        else if (Transform is not UiRect view)
            LogProblem("Object has no RecTransform Component");
        else if (_dropDown.Options.Count == 0)
            Logger.LogWarning(nameof(DropDownScrollRectInitialize), "drop down has 0 options");
        else if (FindOffset(_dropDownItem.Size.Y, view.Size.Y) is { } offset)
            _rootTransfom.AnchoredPosition = new Vector2(0f, offset + _dropDownItem.Size.Y * _dropDown.Value);
    }

    private float? FindOffset(float item, float view)
    {
        switch (_initialPos)
        {
            case ValuePosition.Top:
                return 0f;
            case ValuePosition.Middle:
                // For an item height of 20 and a view height of 100 this is -40. With option 5
                // chosen, the position becomes 5 * 20 - 40 = 60, which leaves 40 above and 40
                // below the item.
                return (item - view) * 0.5f;
            case ValuePosition.Bottom:
                // With the same sizes this is -80, so option 5 gives 20 and the item fills the
                // lowest 20 of the view.
                return item - view;
            default:
                LogProblem($"No case for enum : {_initialPos}");
                // Null makes OnEnable leave the position unchanged.
                return null;
        }
    }

    private static void LogProblem(string text) => Logger.LogError(nameof(DropDownScrollRectInitialize), text);
}
