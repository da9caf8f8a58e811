using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>The templates from which tools create blocks. The game has none, because its tracks are complete.</summary>
public sealed class TrackAssetDatabase : SingletonDataAsset<TrackAssetDatabase>
{
    public const string TemplateExtension = ".template";

    private readonly SortedDictionary<string, SceneObject> _templates = new(StringComparer.Ordinal);

    public void Add(string folder, SceneObject template) => _templates[PathOf(folder, template.Name)] = template;

    /// <summary>Returns the paths of matching assets in a folder and its subfolders.</summary>
    public string[] FindAssets(string containsName, string extension, string searchInFolder)
    {
        if (_templates.Count > 0)
        {
            return _templates
                .Keys.Where(path =>
                    path.StartsWith($"{searchInFolder}/", StringComparison.Ordinal)
                    && path.EndsWith(extension, StringComparison.Ordinal)
                    && TrackHelpers.GetFileName(path).Contains(containsName, StringComparison.Ordinal)
                )
                .ToArray();
        }
        Log.Error("FindAssets is implemented only in EditorMode");
        return [];
    }

    public SceneObject? GetAsset(string folder, string name) => _templates.GetValueOrDefault(PathOf(folder, name));

    /// <summary>Ends immediately, because in tools the assets that a block refers to are always loaded.</summary>
    public IEnumerator Load(IAssetRefContainer container)
    {
        yield break;
    }

    private static string PathOf(string folder, string name) => $"{folder}/{name}{TemplateExtension}";
}
