using Zorvik.Serialization;

namespace Zorvik.Missions;

/// <summary>A mission with a specific type of data.</summary>
public abstract class IGenericMission<T> : IMission
    where T : IMissionData, new()
{
    private protected T? _data;

    public T? TypedData => _data;
    public override IMissionData? Data => _data;

    public override IMissionData MakeData() => new T();

    public override void LoadData(IMissionData? data) => LoadData(data as T);

    /// <summary>Sets the mission's data. Must be called before the mission is activated.</summary>
    public virtual void LoadData(T? data) => _data = data;

    public override void Activate()
    {
        // Create the data first, because the base method stores the mission's token in it.
        _data ??= new T();
        base.Activate();
        _data.DataChangedEvent += OnDataChanged;
    }

    public override void Deactivate()
    {
        if (_data is { } data)
            data.DataChangedEvent -= OnDataChanged;
        base.Deactivate();
    }
}

/// <summary>Requires an amount of something, for example a distance.</summary>
public abstract class IGenericQuantityMission : IGenericMission<GenericQuantityMissionData>
{
    [DtdSerializeField]
    internal float _quantity = 10f;

    protected float Acquired
    {
        get => _data?.AcquiredQuantity ?? 0f;
        set => (_data ??= new()).AcquiredQuantity = value;
    }

    public override int StepCount => (int)MathF.Floor(_quantity);

    public override bool IsFinished() => Acquired >= _quantity;

    public override float GetProgress() => Math.Clamp(Acquired / _quantity, 0f, 1f);

    public override string GetFormattedProgression() => $"{Math.Clamp(MathF.Floor(Acquired), 0f, StepCount):F2}/{StepCount}";
}

/// <summary>Requires doing something a number of times.</summary>
public abstract class IGenericStepMission : IGenericMission<GenericStepMissionData>
{
    [DtdSerializeField]
    internal int _steps = 1;

    private int Done => _data?.StepsDone ?? 0;

    public override int StepCount => _steps;

    public override bool IsFinished() => Done >= _steps;

    public override float GetProgress() => (float)Done / _steps;

    public override string GetFormattedProgression() => $"{Done}/{_steps}";
}
