/*
 * Turns an image, its blending and its position into one draw command, and stores the three as one
 * text. `Apply` resets a material owned by the operation to the shared one, lets each part write
 * its values to it and then records the draw. Changes are tracked in two places: a flag here for
 * replaced parts, and a flag in each part for its own values. Derived classes supply the name and
 * `Clone`, for which `CopyTo` copies the parts.
 */
using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Rendering.Sticker;

/// <summary>A step that draws one image into a livery. Contains the image, its blending and its position.</summary>
public abstract class BaseStickerOperation<TResource, TPosition> : IStickerOperation
    where TResource : StickerPart<TResource>, new()
    where TPosition : StickerPart<TPosition>, new()
{
    public const string StickerShaderName = "Zorvik/Legacy/FX/StickerGenerator";
    /// <summary>
    /// The parts separate their values with `~`, so splitting at this character leaves the text of
    /// each part whole.
    /// </summary>
    private const char SerializationSeparator = '&';

    [DtdSerializeField]
    private StickerOperator _operator = StickerOperator.AlphaBlend;

    [DtdSerializeField]
    private TResource _resource = new();

    [DtdSerializeField]
    private TPosition _position = new();
    /// <summary>
    /// Created by the first `Apply` and reused by later ones. Recorded commands refer to it until
    /// they run, so applying the same operation again before that also changes the earlier draw.
    /// `CopyTo` leaves it out, so a clone creates its own.
    /// </summary>
    private Material? _material;
    /// <summary>
    /// Set when a part is replaced or `_SetDirty` is called. A value changed inside a part shows
    /// only in the flag of that part.
    /// </summary>
    private bool _isDirty;

    public StickerOperator Operator
    {
        get => _operator;
        set => Set(ref _operator, value);
    }

    public TResource Resource
    {
        get => _resource;
        set => Set(ref _resource, value);
    }

    public TPosition Position
    {
        get => _position;
        set => Set(ref _position, value);
    }

    public StickerOperationType GetOperationType() => StickerOperationType.Base;

    public abstract string GetOperationName();

    public void Apply(CommandList commandBuffer)
    {
        if (!StickerResourceManager.HasInstance)
        {
            Logger.LogError(GetType().Name, "Cannot draw operation as there is no StickerResourceManager in the scene");
            return;
        }
        StickerResourceManager manager = StickerResourceManager.Instance;
        // Without the shared material nothing is recorded, and the livery is drawn without this
        // image.
        if (manager.GetMaterial(StickerShaderName) is not { } shared)
            return;
        // The commands run after all operations have been added, so each operation needs its own material.
        if (_material is null)
            _material = new Material(shared);
        else
            _material.CopyPropertiesFrom(shared);
        // The parts write after the copy from the shared material, which would otherwise overwrite
        // their values. `StickerOperator`, `StickerPosition` and `StickerResource` set different
        // properties, so their order among themselves doesn't matter.
        _operator.Apply(_material);
        _position.Apply(_material);
        _resource.Apply(_material);
        commandBuffer.DrawMesh(manager.GetBaseMesh(), Matrix4x4.Identity, _material);
    }

    public void _SetDirty() => _isDirty = true;

    /// <summary>
    /// Has to reset the parts as well, because `IsDirty` also returns true if one of them is
    /// changed.
    /// </summary>
    public void _CleanDirty()
    {
        _isDirty = false;
        _operator._CleanDirty();
        _resource._CleanDirty();
        _position._CleanDirty();
    }

    public bool IsDirty() => _isDirty || _operator.IsDirty() || _resource.IsDirty() || _position.IsDirty();

    public abstract IStickerOperation Clone();

    public string _Serialize() =>
        StickerText.Join(SerializationSeparator, _resource.Serialize(), _operator.Serialize(), _position.Serialize(), "");

    /// <summary>
    /// Fields 1 to 3 follow the order in `_Serialize`. An exception from a part isn't caught here
    /// and leaves the parts before it already changed; `IStickerDescription.Deserialize` then
    /// discards the whole livery.
    /// </summary>
    public void Deserialize(string text)
    {
        string[] fields = StickerText.Split(text, SerializationSeparator, 4, GetType());
        _resource.Deserialize(fields[1]);
        _operator.Deserialize(fields[2]);
        _position.Deserialize(fields[3]);
    }

    public sealed override bool Equals(object? obj) =>
        obj is BaseStickerOperation<TResource, TPosition> other
        && other.GetType() == GetType()
        && _operator.Equals(other._operator)
        && _resource.Equals(other._resource)
        && _position.Equals(other._position);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>
    /// Clones each part, so that later edits to one operation don't reach the other. It writes the
    /// fields directly and doesn't set the flag of the clone itself.
    /// </summary>
    protected void CopyTo(BaseStickerOperation<TResource, TPosition> clone)
    {
        clone._operator = _operator.Clone();
        clone._resource = _resource.Clone();
        clone._position = _position.Clone();
    }

    /// <summary>
    /// Compares by value but stores the new object even if it is equal, so the operation then
    /// shares the caller's instance. The value must not be null, as `Apply` and the next call of
    /// `Set` use the stored part.
    /// </summary>
    private void Set<T>(ref T field, T value)
        where T : class
    {
        if (!field.Equals(value))
            _isDirty = true;
        field = value;
    }
}
