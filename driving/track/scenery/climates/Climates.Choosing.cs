using System.Collections;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

// Selects a climate when the track is built, within the limits of the track's filter.
public sealed partial class Climates
{
    /// <summary>The radius around the start that must not be in shadow, in metres.</summary>
    private const float ShadowTestRadius = 0.5f;

    /// <summary>The operation that currently selects a climate. The reference is weak, so that it doesn't keep the track in memory.</summary>
    private static readonly WeakReference<IAsyncOperation?> _choice = new(null);

    /// <summary>Selects a climate if the track has any.</summary>
    public static IEnumerator CreateWhenBuilt(IDeformedTrack track, DeformContext context) =>
        track.Environment?.Climates is null ? Array.Empty<object>().GetEnumerator() : Create(track, context);

    /// <summary>Selects a climate again, for a track that is already built.</summary>
    public static void Choose(IDeformedTrack track) => Start(Create(track, DeformContext.Default));

    /// <summary>Starts a selection. Aborts an earlier one, because two selections would create two suns.</summary>
    public static IAsyncOperation Start(IEnumerator choice)
    {
        if (_choice.TryGetTarget(out IAsyncOperation? former))
            former.Abort();
        var next = new IAsyncOperation(choice, "");
        _choice.SetTarget(next);
        next.Execute();
        return next;
    }

    /// <summary>Selects the track's climate. If the track has its own lighting, only the sun is moved.</summary>
    public static IEnumerator Create(IDeformedTrack track, DeformContext context)
    {
        if (context.CalculateLightmaps)
            yield break;
        if (track.Environment is not { } environment)
        {
            Log.Error("No environment in track");
            yield break;
        }
        if (environment.Climates is not { Enabled: true } climates)
        {
            // Older tracks have shadow data only for the fixed sun positions.
            if (track is OlderTrack.Track)
                AlignSun(track);
            yield break;
        }
        // Don't select a climate if the race has selected other render settings.
        if (track.SceneObject!.GetComponentInChildren<RenderSettingsSelector>(includeInactive: true) is { IsLookSelected: true })
            yield break;
        if (GetSettings(track) is { } settings && !IsReplaceable(settings))
        {
            AlignSun(track);
            yield break;
        }
        if (TrackTools.IsPlaying || climates.RandomizeInEditor)
            yield return RandomizeClimate(track);
    }

    /// <summary>Moves the track's own sun to the nearest of the fixed positions.</summary>
    private static void AlignSun(IDeformedTrack track)
    {
        FindSunRotation(track, out int elevation, out int azimuth);
        ApplySunRotation(track, elevation, azimuth);
    }

    public static IEnumerator RandomizeClimate(IDeformedTrack track)
    {
        ClimateFilter? filter = track.SceneObject!.Transform.Root.GetComponentInChildren<ClimateFilter>(includeInactive: true);
        var elevations = new List<int>();
        List<DayTimeElevation> entries = FilterDayTimeElevations(track, filter, elevations);
        if (entries.Count > 0)
        {
            string bundle = PickRandom(
                track,
                filter,
                entries,
                elevations,
                TrackPlugin.Proxy.SharedSeed,
                out int elevation,
                out int azimuth
            ).AssetBundle;
            CurrentShadowProbeIndex = GetShadowProbeIndex(elevation, azimuth);
            yield return LoadClimate(track, bundle);
            ApplySunRotation(track, elevation, azimuth);
            if (track is OlderTrack.Track)
                Log.Info($"Load climate : elevationIndex {elevation} azimuthIndex {azimuth} assetBundle {bundle}");
            yield break;
        }
        Log.Error("No matching climate found...loading default climate");
        yield return LoadDefault(track);
    }

    /// <param name="seed">Games with the same seed race in the same light.</param>
    internal static DayTimeElevation PickRandom(
        IDeformedTrack track,
        ClimateFilter? filter,
        List<DayTimeElevation> entries,
        List<int> elevations,
        int? seed,
        out int elevation,
        out int azimuth
    )
    {
        SharedRandom.State luck = SharedRandom.Current;
        if (seed is { } shared)
            SharedRandom.Seed(shared);
        RandomizeSunRotation(track, filter, elevations, out int height, out azimuth);
        DayTimeElevation drawn = entries.FindAll(entry => entry.Elevation == height).GetRandomElement();
        if (seed is not null)
            SharedRandom.Current = luck;
        elevation = height;
        return drawn;
    }

    public static IEnumerator LoadDefault(IDeformedTrack track)
    {
        Climates climates = track.Environment!.Climates!;
        yield return LoadClimate(track, climates.DefaultAssetBundle);
        ApplySunRotation(track, climates.DefaultSunElevation, climates.DefaultSunAzimuth);
    }

    /// <summary>Loads a climate. If it can't be loaded, the lighting stays unchanged.</summary>
    public static IEnumerator LoadClimate(IDeformedTrack track, string assetBundle)
    {
        if (GetSettings(track) is { } old && !IsReplaceable(old))
            yield break;
        var assets = new List<EngineObject>();
        yield return TrackPlugin.Proxy.LoadAssetBundleForLevel(GetAssetBundle(track, assetBundle), assets, track.SceneObject!);
        // The player may have left the circuit in the meantime.
        if (track.SceneObject == null)
            yield break;
        bool isFound = false;
        foreach (EngineObject asset in assets)
            if (asset is SceneObject light)
                isFound |= TryInstantiateSettings(track, light) != null;
        // An error for a bundle that can't be opened has already been logged.
        if (!isFound && assets.Count > 0)
            Log.Error($"The asset bundle {assetBundle} of the climate contains no light");
    }

    /// <summary>Returns the path of the bundle that fits the track's resolution.</summary>
    public static string GetAssetBundle(IDeformedTrack track, string assetBundle)
    {
        TrackResolution resolution = TrackHelpers.GetFilePathResolution(track.SceneObject!.Transform.Root.SceneObject.Name);
        return TrackHelpers.ConvertFilePathResolution(
            assetBundle,
            resolution is TrackResolution.None or TrackResolution.Med ? TrackResolution.High : resolution
        );
    }

    /// <param name="elevations">Receives the possible elevations of the sun.</param>
    public static List<DayTimeElevation> FilterDayTimeElevations(IDeformedTrack track, ClimateFilter? filter, List<int> elevations)
    {
        var entries = new List<DayTimeElevation>();
        foreach (Climate climate in track.Environment!.Climates!.Items)
        {
            if (filter?.MatchClimate(climate.Name) == false)
                continue;
            foreach (DayTimeElevation entry in climate.DayTimeElevations)
            {
                if (filter?.MatchDayTime(entry.DayTime) == false)
                    continue;
                if (filter is { EnableSunElevation: true } && entry.Elevation != filter.SunElevation)
                    continue;
                if (!elevations.Contains(entry.Elevation))
                    elevations.Add(entry.Elevation);
                entries.Add(entry);
            }
        }
        return entries;
    }

    /// <summary>Selects a random sun position. Prefers positions for which the start of the race isn't in shadow.</summary>
    public static void RandomizeSunRotation(
        IDeformedTrack track,
        ClimateFilter? filter,
        List<int> elevations,
        out int elevationIndex,
        out int azimuthIndex
    )
    {
        var places = new List<(int Elevation, int Azimuth)>();
        foreach (int elevation in elevations)
        {
            if (filter is { EnableSunAzimuth: true })
                places.Add((elevation, filter.SunAzimuth));
            else
                for (int azimuth = 0; azimuth < SunAzimuthCount; azimuth++)
                    places.Add((elevation, azimuth));
        }
        (elevationIndex, azimuthIndex) = places.GetRandomElement();
        if (track.ShadowProbes is not { Count: > 0 } measured)
            return;
        if (!TrackPlugin.Proxy.GetRaceOrTrackStartTime(out float time) || !track.TryFindRoad(time, out int index, out Vector3 start))
        {
            Log.Error("[Tracl] Climates failed to randomize sun rotation : invalid race start time");
            return;
        }
        ShadowProbes probes = measured[index];
        var left = new List<(int Elevation, int Azimuth)>(places);
        while (left.Count > 0)
        {
            int chosen = SharedRandom.Range(0, left.Count);
            (elevationIndex, azimuthIndex) = left[chosen];
            probes.ShadowIndex = GetShadowProbeIndex(elevationIndex, azimuthIndex);
            if (!IsInShadow(probes, start, ShadowTestRadius))
                return;
            left.RemoveAt(chosen);
        }
        Log.Warning("The sun rotations are always in shadow for the race start position");
        (elevationIndex, azimuthIndex) = places.GetRandomElement();
    }

    /// <summary>Returns whether the start is in shadow. One dark sample of nine is sufficient.</summary>
    public static bool IsInShadow(ShadowProbes shadowProbes, Vector3 startPosition, float radius)
    {
        const float bright = 0.7f;
        for (int x = -1; x <= 1; x++)
        {
            for (int z = -1; z <= 1; z++)
            {
                shadowProbes.GetIntensity(startPosition + new Vector3(x, 0f, z) * radius, out float intensity);
                if (intensity < bright)
                    return true;
            }
        }
        return false;
    }

    /// <summary>Finds the fixed position nearest to the track's current sun. Azimuths aren't wrapped: 350° counts as 315°, not as 0°.</summary>
    public static bool FindSunRotation(IDeformedTrack track, out int elevationIndex, out int azimuthIndex)
    {
        elevationIndex = 0;
        azimuthIndex = 0;
        if (Array.Find(LightsOf(track), static light => light.Type == LightType.Directional) is not { } sun)
            return false;
        Vector3 angles = sun.Transform.EulerAngles;
        for (int i = 1; i < SunAzimuthCount; i++)
            if (MathF.Abs(angles.Y - GetSunAzimuth(i)) < MathF.Abs(angles.Y - GetSunAzimuth(azimuthIndex)))
                azimuthIndex = i;
        for (int i = 1; i < SunElevations.Length; i++)
            if (MathF.Abs(angles.X - SunElevations[i]) < MathF.Abs(angles.X - SunElevations[elevationIndex]))
                elevationIndex = i;
        return true;
    }

    public static void ApplySunRotation(IDeformedTrack track, int elevationIndex, int azimuthIndex)
    {
        if (track.SceneObject == null)
            return;
        Quaternion rotation = GetSunRotation(elevationIndex, azimuthIndex);
        TrackPlugin.Proxy.SetRenderSettingsSkydomeRotationY(GetSunAzimuth(azimuthIndex));
        CurrentShadowProbeIndex = GetShadowProbeIndex(elevationIndex, azimuthIndex);
        foreach (ShadowProbes probes in track.ShadowProbes ?? [])
            probes.ShadowIndex = CurrentShadowProbeIndex;
        Light[] lights = LightsOf(track);
        if (lights is [var sun])
            sun.Transform.Rotation = rotation;
        else
            Log.Error(track is OlderTrack.Track ? "No light found" : $"Wrong nb light found : {lights.Length}");
    }

    public static IRenderSettings? GetSettings(IDeformedTrack track) => FindBelowTrack<IRenderSettings>(track).FirstOrDefault();

    public static SceneObject? TryInstantiateSettings(IDeformedTrack track, SceneObject sceneObject)
    {
        if (sceneObject.GetComponentInChildren<IRenderSettings>(includeInactive: true) is null || !TryDestroySettings(track))
            return null;
        SceneObject light = EngineObject.Clone(sceneObject.Transform.Root.SceneObject, track.SceneObject!.Transform);
        light.Tag = DontSave.TagName;
        return light;
    }

    /// <summary>Removes the lighting of the scene. Returns false if the lighting belongs to the track itself.</summary>
    public static bool TryDestroySettings(IDeformedTrack track)
    {
        if (GetSettings(track) is not { } settings)
            return true;
        if (!IsReplaceable(settings))
            return false;
        DestroyNow(settings.SceneObject);
        return true;
    }

    private static bool IsReplaceable(IRenderSettings settings) => settings.SceneObject.Tag == DontSave.TagName;

    private static Light[] LightsOf(IDeformedTrack track) => [.. FindBelowTrack<Light>(track)];

    /// <summary>
    /// Returns components of the track, such as its sun. Skips inactive ones, which have been replaced. For older tracks, searches the whole level,
    /// which contains their lighting.
    /// </summary>
    private static IEnumerable<T> FindBelowTrack<T>(IDeformedTrack track)
        where T : Engine.Component
    {
        return (track is OlderTrack.Track older ? older.Transform.Root.SceneObject : track.SceneObject!)
            .GetComponentsInChildren<T>(includeInactive: true)
            .Where(static found => found.SceneObject.ActiveSelf);
    }
}
