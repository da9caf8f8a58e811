using System.Diagnostics.CodeAnalysis;

namespace Zorvik.Common;

public static class IAsyncRefExtensions
{
    /// <summary>Gets the asset to clone. For a template that contains other templates, this is the complete object.</summary>
    public static bool TryGetCompiledAsset(this IAsyncRef reference, [NotNullWhen(true)] out EngineObject? compiledAsset)
    {
        compiledAsset = reference.Asset;
        if (compiledAsset is SceneObject template && template.GetComponent<HierarchicalTemplateInstance>() is { } nested)
        {
            compiledAsset = nested.Compiled;
            if (compiledAsset == null)
                Log.Error($"Nested Template error : {nested.Name} has not been compiled properly !");
        }
        return compiledAsset != null;
    }

    /// <summary>Clones the loaded asset. Returns null if there is none or if it has another type.</summary>
    public static T? InstantiateAsset<T>(this IAsyncRef reference)
        where T : EngineObject
    {
        if (reference.TryGetCompiledAsset(out EngineObject? asset))
            return asset is T original ? EngineObject.Clone(original) : null;
        Log.Error($"Failed to instantiate asset {reference.FilePath}");
        return null;
    }
}
