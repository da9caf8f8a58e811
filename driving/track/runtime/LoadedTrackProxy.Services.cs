/*
 * Loads asset bundles and raw files, picks compiled objects, and passes reverb and sky settings on
 * to the scene. The sky methods go through Light, which is null unless the current render settings
 * are a RenderSettings; they then change nothing, and those with a result return false.
 */
using System.Collections;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;

// Content, sound and light for the loaded track.
public partial class LoadedTrackProxy
{
    /// <summary>Keeps loaded content referenced as long as its scene object exists.</summary>
    public sealed class AsyncRefList : Component
    {
        public List<IAsyncRef> References { get; } = [];

        protected override void OnDestroy() => References.Clear();
    }

    private static RenderSettings? Light => IRenderSettings.CurrentRenderSettings as RenderSettings;

    public DataAsset? ConvertToTrackNetworkEnvironment(DataAsset environment) =>
        (environment as Zorvik.OlderTrack.TrackEnvironment)?.TrackNetworkEnvironment;

    /// <summary>
    /// As an iterator, it runs only while the caller steps through it, so assetsList is complete
    /// only after the last step. The list is emptied once the reference has loaded, and stays empty
    /// if there is no asset bundle.
    /// </summary>
    public IEnumerator LoadAssetBundleForLevel(string filePath, List<EngineObject> assetsList, SceneObject container)
    {
        var reference = new IAsyncRef { FilePath = filePath };
        yield return reference.LoadAsync();
        assetsList.Clear();
        if (reference.Resource is not { } resource || !resource.HasAssetBundle())
            yield break;
        yield return resource.LoadAllAssetsAsyncFromAssetBundle();
        if (resource.Assets is not { } assets)
            yield break;
        assetsList.AddRange(assets);
        // Ties the reference to container: AsyncRefList holds it until that object is destroyed.
        // Otherwise nothing in this method would keep it referenced after the end.
        container.AddComponent<AsyncRefList>().References.Add(reference);
    }

    public void TryDeserializeStreamingAssets(string folder, string fileName, Action<byte[]?, bool> callback)
    {
        string path = Path.Combine(Device.ReadOnlyFolder, folder, fileName);
        // Arguments are evaluated from left to right, so bytes is assigned before the second one
        // tests it. The callback runs before this method returns.
        callback(FileUtils.TryReadBytesFromDisk(path, out byte[]? bytes) ? bytes : null, bytes is not null);
    }

    /// <summary>
    /// Null and objects without a template component come back unchanged. Only a template that
    /// lacks a compiled version logs an error and gives null.
    /// </summary>
    public SceneObject? GetCompiledObject(SceneObject? sceneObject)
    {
        if (sceneObject == null || sceneObject.GetComponent<HierarchicalTemplateInstance>() is not { } template)
            return sceneObject;
        if (template.Compiled != null)
            return template.Compiled;
        Log.Error($"Cannot find compiled version of {sceneObject.Name}");
        return null;
    }

    /// <summary>Changes the reverb of all sounds of the player's car.</summary>
    public void SetMainVehicleReverb(ReverbPreset reverb)
    {
        // MainVehicle is null unless a derived proxy overrides it, so by default no sound changes.
        if (MainVehicle is not { } car)
            return;
        foreach (SoundSource source in car.GetComponentsInChildren<SoundSource>(includeInactive: true))
            source.Reverb = reverb;
    }

    public bool SetRuntimeLightmapSkyColor(Material? createLightmapMaterial)
    {
        if (Light is not { } light)
            return false;
        Tell(Shader.Globals);
        if (createLightmapMaterial != null)
            Tell(createLightmapMaterial);
        return true;

        void Tell(IPropertyHolder holder)
        {
            holder.SetColor(RenderSettings.UpSkyColorProperty, light.UpSkyColorLinear);
            holder.SetColor(RenderSettings.DownSkyColorProperty, light.DownSkyColorLinear);
        }
    }

    public void SetRenderSettingsSkydomeRotationY(float rotation)
    {
        if (Light is not { } light)
            return;
        // Only Y is replaced; X and Z keep their current values.
        light.SkydomeRotation = light.SkydomeRotation with { Y = rotation };
        light.ApplySettings();
    }

    public void SetRenderSettingsSkyColor(Color downSkyColor, Color upSkyColor, float specularFade) =>
        Light?.SetSkyColorAndSpecularFade(downSkyColor, upSkyColor, specularFade);

    public bool GetRenderSettingsSkyColor(ref Color downSkyColor, ref Color upSkyColor)
    {
        if (Light is not { } light)
            return false;
        downSkyColor = light.DownSkyColor;
        upSkyColor = light.UpSkyColor;
        return true;
    }
}
