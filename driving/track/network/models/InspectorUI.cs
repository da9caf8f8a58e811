namespace Zorvik.TrackNetwork;

/// <summary>The interface for displaying options in tools. Its controls are drawn again in each update.</summary>
public interface InspectorUI
{
    void BeginHorizontal();
    void EndHorizontal();

    /// <summary>Returns the selected value, or -1 for none.</summary>
    int IntPopup(int selectedValue, string[] displayedOptions, int[] optionValues);
    void PrefixLabel(string label);
    void BeginChangeCheck();

    /// <summary>Returns whether the user has changed anything since <see cref="BeginChangeCheck"/>.</summary>
    bool EndChangeCheck();
}
