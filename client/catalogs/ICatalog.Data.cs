using Database;

/// <summary>A catalog whose content is one object of a class of its own.</summary>
public abstract class ICatalog<T_Data> : ICatalog where T_Data : class, IDatabaseData, new()
{
    private protected T_Data _data = new();

    public override IDatabaseData GetDatabaseData() => _data;

    public override void SetDatabaseData(IDatabaseData data)
    {
        if (data is T_Data own) _data = own;
        else Logger.LogError(GetType().Name, $"Refused content of another kind: {data?.GetType().Name}");
    }
}
