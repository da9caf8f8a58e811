/*
 * Each Update runs the base class first, then tries to get one drawn image, hands it to the probes
 * and makes a blurred texture from it. Two flags drive this: until a draw succeeds nothing is
 * handed out, and afterwards a probe is written again when its IsRefreshTexturesAsked is set.
 * Those requests are cleared last, in CreateRoughReflection, so that one request covers both the
 * sharp and the blurred texture.
 */
namespace Zorvik.Racing.Rendering;

/// <summary>Draws the surroundings once, as soon as a probe is visible, for all probes.</summary>
public sealed class InternalStaticReflectionManager(ReflectionManager reflectionManager)
    : InternalSharedReflectionManager(reflectionManager)
{
    private bool _cubeMapInitialized;
    private bool _roughMapInitialized;

    /// <summary>Requests that the surroundings are drawn again.</summary>
    public void RefreshReflections()
    {
        // Both flags are reset together, because the blurred texture is made from the cube map and
        // would otherwise keep showing the old surroundings.
        _cubeMapInitialized = false;
        _roughMapInitialized = false;
    }

    public override void RegisterReflection(Reflection reflection)
    {
        reflection.Mode = ReflectionShape.CubeMap;
        base.RegisterReflection(reflection);
    }

    public override void Update()
    {
        base.Update();
        UpdateStaticReflection();
    }

    /// <summary>Does nothing, because these reflections aren't drawn in every frame.</summary>
    public override void EnableReflectionCamera() { }

    public void UpdateStaticReflection()
    {
        if (!CreateStaticCubeMap())
            return;
        foreach (Reflection probe in _cubeMaps)
            if (probe.IsRefreshTexturesAsked || _reflectionManager!.DebugMode)
                WriteTextures(probe);
        CreateRoughReflection();
    }

    /// <summary>Draws the first visible probe. All probes show its image.</summary>
    private bool CreateStaticCubeMap()
    {
        if (_cubeMapInitialized)
            return true;
        foreach (Reflection probe in _cubeMaps)
        {
            if (!UpdateReflection(probe, ignoreDisable: false))
                continue;
            _referenceCubeMap = probe;
            _cubeMapInitialized = true;
            break;
        }
        if (!_cubeMapInitialized)
            return false;
        // Every probe is flagged, not just the drawn one, so that the caller's loop hands the new
        // image to each of them.
        foreach (Reflection probe in _cubeMaps)
            probe.IsRefreshTexturesAsked = true;
        return true;
    }

    private void CreateRoughReflection()
    {
        bool isNew = !_roughMapInitialized && _referenceCubeMap != null;
        if (isNew)
        {
            RenderRoughReflection(_referenceCubeMap);
            _roughMapInitialized = true;
        }
        foreach (Reflection probe in _cubeMaps)
        {
            if (isNew || probe.IsRefreshTexturesAsked)
                WriteRoughTexture(probe, _roughRenderTexture);
            probe.IsRefreshTexturesAsked = false;
        }
    }
}
