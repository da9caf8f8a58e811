namespace Zorvik.TrackCommon;

/// <summary>Alternative decor objects for the positions on a block.</summary>
public abstract class IBank : Component
{
    [Authored]
    internal List<SceneObject> _objects = [];

    [Authored]
    internal float _rotationBias;

    [Authored]
    internal float _scaleBias;

    [Authored]
    internal int _cost = 1;

    [Authored]
    internal int _importance; // Stored; nothing reads it.

    [Authored]
    internal int _defaultRepartion = 100; // Stored; nothing reads it.

    public List<SceneObject> Objects
    {
        get => _objects;
        set => _objects = value;
    }

    public float RotationBias
    {
        get => _rotationBias;
        set => _rotationBias = value;
    }

    public float ScaleBias
    {
        get => _scaleBias;
        set => _scaleBias = value;
    }

    public int Cost
    {
        get => _cost;
        set => _cost = value;
    }

    public int Importance
    {
        get => _importance;
        set => _importance = value;
    }

    /// <summary>The bank's weight relative to other banks. Nothing reads it.</summary>
    public int DefaultRepartion
    {
        get => _defaultRepartion;
        set => _defaultRepartion = value;
    }
}

/// <summary>The banks from which a position may get its decor.</summary>
public abstract class IBankList : Component
{
    [Authored]
    internal List<IBank> _items = [];

    public List<IBank> Items
    {
        get => _items;
        set => _items = value;
    }
}

/// <inheritdoc cref="IBank"/>
public sealed class Bank : IBank;

/// <inheritdoc cref="IBankList"/>
public sealed class BankList : IBankList;
