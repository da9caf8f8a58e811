using System.Diagnostics.CodeAnalysis;

namespace Zorvik.Common;

public static class IAsyncRefExtensions
{
    /// <summary>The part of a loaded reference that is to be copied: its asset, or the whole that a template of templates stands for.</summary>
    public static bool TryGetCompiledAsset(this IAsyncRef reference, [NotNullWhen(true)] out EngineObject? compiledAsset)
    {
        compiledAsset = reference.Asset;
        if (compiledAsset is SceneObject template && template.GetComponent<HierarchicalTemplateInstance>() is { } nested)
        {
            compiledAsset = nested.Compiled;
            if (compiledAsset == null) Log.Error($"Nested Template error : {nested.Name} has not been compiled properly !");
        }
        return compiledAsset != null;
    }

    /// <summary>A copy of the loaded asset; none, with an error logged, when there is nothing to copy.</summary>
    public static T? InstantiateAsset<T>(this IAsyncRef reference) where T : EngineObject
    {
        if (reference.TryGetCompiledAsset(out EngineObject? asset)) return asset is T original ? EngineObject.Clone(original) : null;
        Log.Error($"Failed to instantiate asset {reference.FilePath}");
        return null;
    }
}
