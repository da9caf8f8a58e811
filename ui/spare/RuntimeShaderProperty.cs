/// <summary>Sets an animated property on the materials of one object. If that object is destroyed, searches for its replacement.</summary>
public sealed class RuntimeShaderProperty(ShaderPropertyAnimationDatas datas, Transform rootTransform)
{
    private readonly PropertyId _property = datas._propertyName;
    private SceneObject? _animatedRendererGO;
    private Material?[] _animatedMaterials = [];

    /// <summary>Sets the property of all materials.</summary>
    /// <param name="share">From 0 (start value) to 1 (end value).</param>
    public void SetValue(float share)
    {
        if (_animatedRendererGO == null && !FindMaterials())
            return;
        float value = Maths.Lerp(datas._startValue, datas._endValue, share);
        foreach (Material? material in _animatedMaterials)
            if (material != null)
                material.SetFloat(_property, value);
    }

    public void Release()
    {
        if (_animatedRendererGO != null)
            _animatedRendererGO.UnSubscribeToLifeEvent(LifetimeEvent.OnDestroy, Release);
        _animatedRendererGO = null;
        _animatedMaterials = [];
    }

    private bool FindMaterials()
    {
        Release();
        Transform? target = rootTransform.FindChildRecursively(datas._transformName, allowIncompleteName: true);
        if (target?.GetComponent<Renderer>() is not { } renderer)
            return false;
        _animatedMaterials = datas._instantiateMaterials ? renderer.Materials : renderer.SharedMaterials;
        _animatedRendererGO = renderer.SceneObject;
        _animatedRendererGO.SubscribeToLifeEvent(LifetimeEvent.OnDestroy, Release);
        return true;
    }
}
