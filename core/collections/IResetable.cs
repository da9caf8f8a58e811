namespace Zorvik.Common;

/// <summary>An object that can be reset before it is reused from a pool.</summary>
public interface IResetable
{
    void Reset();
}

/// <summary>A list for use in pools.</summary>
public class ResetableList<T> : List<T>, IResetable
{
    public void Reset() => Clear();
}
