/*
 * Reads track settings from the active graphics quality profile, and falls back to fixed values,
 * or to the caller's own, when there is no GraphicsQualityProfile. The getters with a ref
 * parameter return whether they replaced its value.
 */
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;

// Track settings that depend on the graphics quality.
public partial class LoadedTrackProxy
{
    private static GraphicsQualityProfile? Quality => GraphicsQualityManager.QualityProfile as GraphicsQualityProfile;

    /// <summary>
    /// Tests the profile through its interface, so it does not depend on the Quality cast. Without
    /// a profile the result is false and tangents are kept.
    /// </summary>
    public bool IgnoreMeshTangents =>
        GraphicsQualityManager.QualityProfile is { ShaderQuality: not IGraphicsQualityProfile.ShaderQualityMode.High };
    public bool WooshEnabled => Quality?.TrackWooshEnabled ?? false;
    public RuntimeLightmapSettings? RuntimeLightmapSettings => Quality?.RuntimeLightmapSettings;

    public void GetBlockVisibilityCount(out int front, out int back)
    {
        GraphicsQualityProfile? quality = Quality;
        front = quality?.TrackFrontBlockVisibility ?? 12;
        back = quality?.TrackBackBlockVisibility ?? 8;
    }

    public int GetLightmapSize() => Quality?.TrackLightmapSize ?? 0;

    public bool GetTrackBlockMaxCost(ref int value) => TryApply(ref value, Quality?.TrackBlockMaxCost);

    public bool GetBillboardSortResolutionInMeter(ref float value) => TryApply(ref value, Quality?.BillboardSortResolutionInMeter);

    public bool GetBillboardSortThreshold(ref float value) => TryApply(ref value, Quality?.BillboardSortThreshold);

    public bool GetBillboardVisibilityCullingInDirectMode(ref bool value) =>
        TryApply(ref value, Quality?.BillboardVisibilityCullingInDirectMode);

    /// <summary>
    /// Without a profile, ?. turns the setting into null and value keeps what the caller put in:
    /// 500 stays 500 and the result is false.
    /// </summary>
    private static bool TryApply<T>(ref T value, T? setting)
        where T : struct
    {
        if (setting is null)
            return false;
        value = setting.Value;
        return true;
    }
}
