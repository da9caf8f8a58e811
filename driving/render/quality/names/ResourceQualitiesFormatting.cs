/*
 * Holds the suffix for scene names and the rules for building, menu and character bundles.
 * GraphicsQualityHelper reads them from the active profile, tries the names they produce and falls
 * back to the raw name if none exists.
 */
namespace Zorvik.Graphics;

/// <summary>The naming rules for scenes and bundles at one level of quality. Empty rules change nothing.</summary>
[Storable]
public sealed class ResourceQualitiesFormatting
{
    public enum Mode
    {
        None = 0,
        Scene = 1,
        BuildingsBundle = 2,
        MenuBundle = 3,
        CharactersBundles = 4,
    }

    /// <summary>
    /// Appended as a whole; unlike the bundle rules, it is not split at semicolons.
    /// </summary>
    [Authored]
    internal string _scenesSuffix = "";

    /// <summary>
    /// Alternatives are separated by semicolons and tried in order. For "town/house", the rules
    /// "_hd;_sd" look for "town/house_hd" first and then "town/house_sd".
    /// </summary>
    [Authored]
    internal string _buildingsBundlesFormatting = "";

    [Authored]
    internal string _menusBundlesFormatting = "";

    [Authored]
    internal string _charactersBundlesFormatting = "";

    /// <summary>
    /// Creates a new object on each read, because the setters would otherwise let one user change
    /// the rules of another.
    /// </summary>
    public static ResourceQualitiesFormatting Empty => new();

    public string ScenesSuffix
    {
        get => _scenesSuffix;
        set => _scenesSuffix = value;
    }

    public string BuildingsBundlesFormatting
    {
        get => _buildingsBundlesFormatting;
        set => _buildingsBundlesFormatting = value;
    }

    public string MenusBundlesFormatting
    {
        get => _menusBundlesFormatting;
        set => _menusBundlesFormatting = value;
    }

    public string CharactersBundlesFormatting
    {
        get => _charactersBundlesFormatting;
        set => _charactersBundlesFormatting = value;
    }

    public string GetFormatting(Mode mode)
    {
        switch (mode)
        {
            case Mode.None:
                return "";
            case Mode.Scene:
                return _scenesSuffix;
            case Mode.BuildingsBundle:
                return _buildingsBundlesFormatting;
            case Mode.MenuBundle:
                return _menusBundlesFormatting;
            case Mode.CharactersBundles:
                return _charactersBundlesFormatting;
            default:
                Logger.LogError(nameof(ResourceQualitiesFormatting), $"Unknown formating mode : {mode}");
                return "";
        }
    }
}
