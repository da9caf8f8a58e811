using System.Globalization;

namespace Zorvik.TrackNetwork;

// What tools offer to whoever sets a filter.
public sealed partial class ClimateFilter
{
    /// <summary>The value that a time of day gets when somebody switches it: the last one that is allowed stays on.</summary>
    public bool TrySetDayTime(bool value) => value || new[] { _morning, _midday, _evening, _night }.Count(static isOn => isOn) < 2;

    public static void ComboSunAzimuth(List<int> items, List<string> labels)
    {
        for (int i = 0; i < Climates.SunAzimuthCount; i++) Add(items, labels, i, Climates.GetSunAzimuth(i));
    }

    public static void ComboSunElevation(List<int> items, List<string> labels)
    {
        for (int i = 0; i < Climates.SunElevations.Length; i++) Add(items, labels, i, Climates.SunElevations[i]);
    }

    /// <summary>The climates of the track that is loaded.</summary>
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
