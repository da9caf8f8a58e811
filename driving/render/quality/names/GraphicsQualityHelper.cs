using Vehicle;
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Returns the names of scenes and bundles for the active quality profile.</summary>
public static class GraphicsQualityHelper
{
    public static readonly char[] FormattingRulesSeparator = [';'];
    public static readonly char[] FormattingFolderSeparator = ['/', '\\'];

    private static ResourceQualitiesFormatting Formatting =>
        GraphicsQualityManager.HasQualityProfile ? GraphicsQualityManager.ResourceQualitiesFormatting : ResourceQualitiesFormatting.Empty;

    public static string ComputeQualityProfiledSceneName(string rawSceneName)
    {
        string suffix = Formatting.ScenesSuffix;
        // Don't search without a suffix, because checking whether a scene exists opens its file.
        if (suffix.Length == 0)
            return rawSceneName;
        string name = rawSceneName + suffix;
        return Scenes.Exists(name) || LevelList.Instance.IsEnabled(name) ? name : rawSceneName;
    }

    public static string ComputeQualityProfiledBuildingBundlePath(string rawBuildingBundlePath) =>
        FormatSafeBundlePath(rawBuildingBundlePath, Formatting.BuildingsBundlesFormatting);

    public static string ComputeQualityProfiledMenuBundlePath(string rawMenuBundlePath) =>
        FormatSafeBundlePath(rawMenuBundlePath, Formatting.MenusBundlesFormatting);

    public static string ComputeQualityProfiledCharactersBundlePath(string rawCharacterBundlePath) =>
        FormatSafeBundlePath(rawCharacterBundlePath, Formatting.CharactersBundlesFormatting);

    public static string ComputeQualityProfiledVehicleAudioBundlePath(string rawAudioBundlePath, ActorType actorType) =>
        QuorGraphicsQualityHelper.ComputeQualityProfiledVehicleAudioBundlePath(rawAudioBundlePath, actorType);

    public static string ComputeQualityProfiledVehicleTattooBundlePath(string rawTattooBundlePath, ActorType actorType) =>
        QuorGraphicsQualityHelper.ComputeQualityProfiledVehicleTattooBundlePath(rawTattooBundlePath, actorType);

    /// <summary>Returns the path of the bundle's first existing variant, or the original path if there is none.</summary>
    public static string FormatSafeBundlePath(string rawBundlePath, string formatRules)
    {
        foreach (string formatting in formatRules.Split(FormattingRulesSeparator))
        {
            string path = FormatBundlePath(rawBundlePath, formatting).Replace('\\', '/');
            if (IAsyncResourceManager.Instance is { } resources && resources.HasBundle(path))
                return path;
        }
        return rawBundlePath.ToLowerInvariant();
    }

    /// <summary>
    /// Adds the parts of the formatting to the last parts of the path. For example, "3d/cars/red" and "_hd/_2" give "3d/cars_hd/red_2".
    /// </summary>
    public static string FormatBundlePath(string rawPath, string formatting)
    {
        string path = rawPath.TrimEnd('/');
        string tail = "";
        int end = formatting.Length - 1;
        int separator = end;
        // A formatting that consists of a single character is ignored.
        while (separator > 0)
        {
            separator = formatting.LastIndexOfAny(FormattingFolderSeparator, end);
            path += formatting[(separator + 1)..(end + 1)];
            int folder = path.LastIndexOf('/');
            string name = path[(folder + 1)..];
            if (separator < 0 || name.Length == 0)
                break;
            path = path[..Math.Max(0, folder)];
            tail = tail.Length == 0 ? name : $"{name}/{tail}";
            end = separator - 1;
        }
        string joined =
            tail.Length == 0 ? path
            : path.Length == 0 ? tail
            : $"{path}/{tail}";
        return joined.ToLowerInvariant();
    }

    public static bool IsAssetBundleWithFormatRules(string bundlePath, string formatRules) =>
        Array.Exists(formatRules.Split(FormattingRulesSeparator), formatting =>
            bundlePath.EndsWith(formatting.ToLowerInvariant(), StringComparison.Ordinal)
        );
}
