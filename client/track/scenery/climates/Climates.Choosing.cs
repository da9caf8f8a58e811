using System.Collections;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

// A climate is chosen when the track is built, within the limits of the track's filter.
public sealed partial class Climates
{
    private static IAsyncOperation? _choice;

    /// <summary>For tracks that have climates. The build waits for their light.</summary>
    public static IEnumerator CreateWhenBuilt(Track track, DeformContext context) =>
        track.Environment?.Climates is null ? Array.Empty<object>().GetEnumerator() : Create(track, context);

    /// <summary>Chooses again on a track that stands, and ends a choice that is still loading.</summary>
    public static void Choose(Track track)
    {
        _choice?.Abort();
        _choice = new IAsyncOperation(Create(track, DeformContext.Default), "");
        _choice.Execute();
    }

    /// <summary>Gives the track a climate. Light that was authored for it stays, and only its sun moves to the nearest of the places.</summary>
    public static IEnumerator Create(Track track, DeformContext context)
    {
        if (context.CalculateLightmaps) yield break;
        if (track.Environment is not { } environment)
        {
            Log.Error("No environment in track");
            yield break;
        }
        if (environment.Climates is not { Enabled: true } climates) yield break;
        // The race has a look of its own in mind, which comes as soon as the level wakes.
        if (track.SceneObject!.GetComponentInChildren<RenderSettingsSelector>(includeInactive: true) is { IsLookSelected: true }) yield break;
        if (GetSettings(track) is { } settings && !IsReplaceable(settings))
        {
            FindSunRotation(track, out int elevation, out int azimuth);
            ApplySunRotation(track, elevation, azimuth);
            yield break;
        }
        if (TrackTools.IsPlaying || climates.RandomizeInEditor) yield return RandomizeClimate(track);
    }

    public static IEnumerator RandomizeClimate(Track track)
    {
        ClimateFilter? filter = track.SceneObject!.GetComponentInChildren<ClimateFilter>(includeInactive: true);
        var elevations = new List<int>();
        List<DayTimeElevation> entries = FilterDayTimeElevations(track, filter, elevations);
        if (entries.Count > 0)
        {
            RandomizeSunRotation(filter, elevations, out int elevation, out int azimuth);
            entries.RemoveAll(entry => entry.Elevation != elevation);
            CurrentShadowProbeIndex = GetShadowProbeIndex(elevation, azimuth);
            yield return LoadClimate(track, entries.GetRandomElement().AssetBundle);
            ApplySunRotation(track, elevation, azimuth);
            yield break;
        }
        Log.Error("No matching climate found...loading default climate");
        yield return LoadDefault(track);
    }

    public static IEnumerator LoadDefault(Track track)
    {
        Climates climates = track.Environment!.Climates!;
        yield return LoadClimate(track, climates.DefaultAssetBundle);
        ApplySunRotation(track, climates.DefaultSunElevation, climates.DefaultSunAzimuth);
    }

    /// <summary>Whoever can't be loaded leaves the light as it is.</summary>
    public static IEnumerator LoadClimate(Track track, string assetBundle)
    {
        if (GetSettings(track) is { } old && !IsReplaceable(old)) yield break;
        var assets = new List<EngineObject>();
        yield return TrackPlugin.Proxy.LoadAssetBundleForLevel(assetBundle, assets, track.SceneObject!);
        bool isFound = false;
        foreach (EngineObject asset in assets)
            if (asset is SceneObject light) isFound |= TryInstantiateSettings(track, light) != null;
        if (!isFound) Log.Error($"The climate {assetBundle} holds no light");
    }

    /// <param name="elevations">Gets the heights of the sun that are left to choose from.</param>
    public static List<DayTimeElevation> FilterDayTimeElevations(Track track, ClimateFilter? filter, List<int> elevations)
    {
        var entries = new List<DayTimeElevation>();
        foreach (Climate climate in track.Environment!.Climates!.Items)
        {
            if (filter?.MatchClimate(climate.Name) == false) continue;
            foreach (DayTimeElevation entry in climate.DayTimeElevations)
            {
                if (filter?.MatchDayTime(entry.DayTime) == false) continue;
                if (filter is { EnableSunElevation: true } && entry.Elevation != filter.SunElevation) continue;
                if (!elevations.Contains(entry.Elevation)) elevations.Add(entry.Elevation);
                entries.Add(entry);
            }
        }
        return entries;
    }

    /// <summary>Any of the sun's places: nothing says yet which of them leave the grid in shadow.</summary>
    public static void RandomizeSunRotation(ClimateFilter? filter, List<int> elevations, out int elevationIndex, out int azimuthIndex)
    {
        elevationIndex = elevations.GetRandomElement();
        azimuthIndex = filter is { EnableSunAzimuth: true } ? filter.SunAzimuth : SharedRandom.Range(0, SunAzimuthCount);
    }

    /// <summary>The place nearest to where the track's sun stands now.</summary>
    public static bool FindSunRotation(Track track, out int elevationIndex, out int azimuthIndex)
    {
        (elevationIndex, azimuthIndex) = (0, 0);
        if (Array.Find(LightsOf(track), static light => light.Type == LightType.Directional) is not { } sun) return false;
        Vector3 angles = sun.Transform.EulerAngles;
        for (int i = 1; i < SunAzimuthCount; i++)
            if (MathF.Abs(angles.Y - GetSunAzimuth(i)) < MathF.Abs(angles.Y - GetSunAzimuth(azimuthIndex))) azimuthIndex = i;
        for (int i = 1; i < SunElevations.Length; i++)
            if (MathF.Abs(angles.X - SunElevations[i]) < MathF.Abs(angles.X - SunElevations[elevationIndex])) elevationIndex = i;
        return true;
    }

    public static void ApplySunRotation(Track track, int elevationIndex, int azimuthIndex)
    {
        Quaternion rotation = GetSunRotation(elevationIndex, azimuthIndex);
        TrackPlugin.Proxy.SetRenderSettingsSkydomeRotationY(GetSunAzimuth(azimuthIndex));
        CurrentShadowProbeIndex = GetShadowProbeIndex(elevationIndex, azimuthIndex);
        Light[] lights = LightsOf(track);
        if (lights is [var sun]) sun.Transform.Rotation = rotation;
        else Log.Error($"Wrong nb light found : {lights.Length}");
    }

    public static IRenderSettings? GetSettings(Track track) => Below<IRenderSettings>(track).FirstOrDefault();

    public static SceneObject? TryInstantiateSettings(Track track, SceneObject sceneObject)
    {
        if (sceneObject.GetComponentInChildren<IRenderSettings>(includeInactive: true) is null || !TryDestroySettings(track)) return null;
        SceneObject light = EngineObject.Clone(sceneObject.Transform.Root.SceneObject, track.SceneObject!.Transform);
        light.Tag = DontSave.TagName;
        return light;
    }

    /// <summary>False where the track has light of its own, which stays.</summary>
    public static bool TryDestroySettings(Track track)
    {
        if (GetSettings(track) is not { } settings) return true;
        if (!IsReplaceable(settings)) return false;
        DestroyNow(settings.SceneObject);
        return true;
    }

    private static bool IsReplaceable(IRenderSettings settings) => settings.SceneObject.Tag == DontSave.TagName;

    private static Light[] LightsOf(Track track) => [.. Below<Light>(track)];

    /// <summary>
    /// Only below the track itself: the level around it may have lamps. What was switched off has been replaced, and goes when the frame ends.
    /// </summary>
    private static IEnumerable<T> Below<T>(Track track) where T : Engine.Component =>
        track.SceneObject!.GetComponentsInChildren<T>(includeInactive: true).Where(static found => found.SceneObject.ActiveSelf);
}
