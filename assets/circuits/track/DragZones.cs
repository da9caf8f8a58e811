using Zorvik.Kivo.Race;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Zones on a circuit's two longest straights, where cars close behind others may reduce their drag.</summary>
internal static class DragZones
{
    private const int Zones = 2;

    /// <summary>1 / the smallest radius that still counts as straight, in metres.</summary>
    private const float StraightCurvature = 1f / 900f;

    // In metres. `Detection` is measured back from the start of a straight, `Begin` forward from the start, and `End` back from the end.
    private const float Detection = 90f;
    private const float Begin = 50f;
    private const float End = 130f;
    private const float MinLength = 320f;

    public static void Add(SceneObject circuit, Road road, Track track)
    {
        var place = new NearestBlock(track);
        var manager = circuit.Child("DragZones").AddComponent<TrackDRSManager>();
        foreach ((int from, int to) in FindStraights(road).OrderByDescending(static straight => straight.To - straight.From).Take(Zones))
        {
            if ((to - from) * road.Step < MinLength)
                continue;
            TrackDRSZoneMarker begin = Mark<TrackDRSZoneMarker>("Begin", from * road.Step + Begin);
            TrackDRSZoneMarker end = Mark<TrackDRSZoneMarker>("End", to * road.Step - End);
            end._type = DRSZoneMarkerType.Deactivation;
            TrackDRSDetectionMarker detection = Mark<TrackDRSDetectionMarker>("Detection", from * road.Step - Detection);
            detection._linkedTrackDRSZones = [new TrackDRSZone(begin, end)];
            manager._detectionMarkers.Add(detection);
        }

        T Mark<T>(string name, float distance)
            where T : IRaceMarker, new()
        {
            var marker = manager.SceneObject.Child(name).AddComponent<T>();
            RoadPoint point = road.At(distance);
            marker._time = place.GetNormalizedTime(point.Position);
            marker.Transform.Position = point.Position;
            return marker;
        }
    }

    /// <summary>
    /// Returns the numbers of the points directly before and after each straight. The second point may be beyond the end of the lap.
    /// </summary>
    private static List<(int From, int To)> FindStraights(Road road)
    {
        var straights = new List<(int, int)>();
        int bend = Enumerable.Range(0, road.Count).First(i => !IsStraight(i));
        int from = bend;
        for (int i = bend + 1; i <= bend + road.Count; i++)
        {
            if (IsStraight(i))
                continue;
            if (i - from > 1)
                straights.Add((from, i));
            from = i;
        }
        return straights;

        bool IsStraight(int number) => MathF.Abs(road[number].Curvature) < StraightCurvature;
    }
}
