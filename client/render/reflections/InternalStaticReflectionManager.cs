namespace Zorvik.Racing.Rendering;

/// <summary>The surroundings are drawn once, as soon as a probe is seen, and all probes show them.</summary>
public sealed class InternalStaticReflectionManager(ReflectionManager reflectionManager) : InternalSharedReflectionManager(reflectionManager)
{
    private bool _cubeMapInitialized, _roughMapInitialized;

    /// <summary>Has the probes drawn once more.</summary>
    public void RefreshReflections() => (_cubeMapInitialized, _roughMapInitialized) = (false, false);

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

    /// <summary>Does nothing: such reflections are only drawn on request.</summary>
    public override void EnableReflectionCamera()
    {
    }

    public void UpdateStaticReflection()
    {
        if (!CreateStaticCubeMap()) return;
        foreach (Reflection probe in _cubeMaps)
            if (probe.IsRefreshTexturesAsked || _reflectionManager!.DebugMode) WriteTextures(probe);
        CreateRoughReflection();
    }

    /// <summary>The first probe in sight draws for all: the first one of the list may stand where nobody looks.</summary>
    private bool CreateStaticCubeMap()
    {
        if (_cubeMapInitialized) return true;
        foreach (Reflection probe in _cubeMaps)
        {
            if (!UpdateReflection(probe, ignoreDisable: false)) continue;
            (_referenceCubeMap, _cubeMapInitialized) = (probe, true);
            break;
        }
        if (!_cubeMapInitialized) return false;
        foreach (Reflection probe in _cubeMaps) probe.IsRefreshTexturesAsked = true;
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
            if (isNew || probe.IsRefreshTexturesAsked) WriteRoughTexture(probe, _roughRenderTexture);
            probe.IsRefreshTexturesAsked = false;
        }
    }
}
