using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>The decor of a block. The entries have the same order as the locators in the block's template.</summary>
[Storable]
public sealed class BlockLocators : IBlockLocators
{
    public const float MinRotation = LocatorEncoding.MinRotation;
    public const float MaxRotation = LocatorEncoding.MaxRotation;
    public const float MinScale = LocatorEncoding.MinScale;
    public const float MaxScale = LocatorEncoding.MaxScale;
    public const string LocatorName = TrackNetwork.BlockLocators.LocatorName;
    public const string BarriersName = TrackNetwork.BlockLocators.BarriersName;
    public const string ElectricalPolesName = TrackNetwork.BlockLocators.ElectricalPolesName;

    /// <summary>The visibility, rotation and scale of the decor, in two bytes for each position.</summary>
    [Authored]
    internal byte[] _hideRotationScales = [];

    [Authored]
    internal SceneObject?[] _models = [];

    [Authored]
    internal SceneObject? _leftBarrier;

    [Authored]
    internal SceneObject? _rightBarrier;
    private int _currentLocator;

    internal Block Block { get; set; } = null!;

    public int Count => _models.Length;
    public int CurrentLocator => _currentLocator;

    public void Next() => _currentLocator++;

    public void Clear()
    {
        _hideRotationScales = [];
        _models = [];
    }

    /// <summary>Returns the model at a position, or null after the last one.</summary>
    public SceneObject? GetModel(int index) => index < Count ? _models[index] : null;

    public void SetModel(int index, SceneObject? model) => _models[index] = model;

    public bool IsVisible(int index) => LocatorEncoding.IsVisible(_hideRotationScales, index);

    public void SetVisible(int index, bool visible) => LocatorEncoding.SetVisible(_hideRotationScales, index, visible);

    public float GetRotation(int index) => LocatorEncoding.GetRotation(_hideRotationScales, index);

    public void SetRotation(int index, float rotation) => LocatorEncoding.SetRotation(_hideRotationScales, index, rotation);

    public float GetScale(int index) => LocatorEncoding.GetScale(_hideRotationScales, index);

    public void SetScale(int index, float scale) => LocatorEncoding.SetScale(_hideRotationScales, index, scale);

    /// <summary>Returns the model at the current position, or null if it is empty or hidden.</summary>
    public SceneObject? GetCurrentModel() => _currentLocator < Count && IsVisible(_currentLocator) ? _models[_currentLocator] : null;

    public Matrix4x4 GetCurrentMatrix() => LocatorEncoding.GetMatrix(_hideRotationScales, _currentLocator);

    public void Add(SceneObject? model, float rotation, float scale)
    {
        _models = [.. _models, model];
        _hideRotationScales = [.. _hideRotationScales, 0, 0];
        SetRotation(Count - 1, rotation);
        SetScale(Count - 1, scale);
    }

    public void Add(IBank? bank) => Add(LocatorEncoding.Choose(bank, out float rotation, out float scale), rotation, scale);

    public static float GetRandomLocation(float rotationBias) => LocatorEncoding.GetRandomRotation(rotationBias);

    public static float GetRandomScale(float scaleBias) => LocatorEncoding.GetRandomScale(scaleBias);

    public static bool GetBankName(string modelName, out string? name) => TrackNetwork.BlockLocators.GetBankName(modelName, out name);

    public SceneObject? GetBarrier(DeformLocation location) => location == DeformLocation.Left ? _leftBarrier : _rightBarrier;

    /// <summary>Starts again at the first position. In tools, also makes all decor visible again.</summary>
    public void PreDeform(DeformContext context)
    {
        _currentLocator = 0;
        if (!TrackTools.EditorMode || context.CalculateRuntimeLightmaps)
            return;
        for (int i = 0; i < Count; i++)
            SetVisible(i, true);
    }

    public void UpdateVisibiltyFromLandmarks(DeformContext context) => LocatorEncoding.HideInLandmarks(Block, this, context);

    /// <summary>Returns the indices of the locators on one side that accept a certain kind of decor, such as barriers.</summary>
    public List<int> FindLocatorIndexes(DeformLocation location, string bankName)
    {
        if (Block.SubBlocks is null)
            Block.Create(editor: false);
        return Block.SubBlocks is { } subBlocks ? LocatorEncoding.Find(subBlocks, Count, location, bankName) : [];
    }

    public bool TrySetModel(DeformLocation location, string bankName, SceneObject? model)
    {
        List<int> found = FindLocatorIndexes(location, bankName);
        foreach (int index in found)
            SetModel(index, model);
        return found.Count > 0;
    }
}
