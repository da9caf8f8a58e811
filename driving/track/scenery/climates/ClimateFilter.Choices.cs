using System.Globalization;

namespace Zorvik.TrackNetwork;

// The options that tools offer for a filter.
public sealed partial class ClimateFilter
{
    /// <summary>Returns the value to store when a tool enables or disables a time of day. The last enabled time can't be disabled.</summary>
    public bool TrySetDayTime(bool value) => value || new[] { _morning, _midday, _evening, _night }.Count(static isOn => isOn) < 2;

    public static void ComboSunAzimuth(List<int> items, List<string> labels)
    {
        for (int i = 0; i < Climates.SunAzimuthCount; i++)
            Add(items, labels, i, Climates.GetSunAzimuth(i));
    }

    public static void ComboSunElevation(List<int> items, List<string> labels)
    {
        for (int i = 0; i < Climates.SunElevations.Length; i++)
            Add(items, labels, i, Climates.SunElevations[i]);
    }

    /// <summary>Lists the climates of the loaded track.</summary>
    public static void ComboClimate(List<string> items, List<string> labels)
    {
        foreach (Climates.Climate climate in Track.Current?.Environment?.Climates?.Items ?? [])
        {
            items.Add(climate.Name);
            labels.Add(climate.Name);
        }
    }

    private static void Add(List<int> items, List<string> labels, int index, float angle)
    {
        items.Add(index);
        labels.Add(angle.ToString(CultureInfo.InvariantCulture));
    }
}
