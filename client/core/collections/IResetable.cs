namespace Zorvik.Common;

/// <summary>Can be emptied of what its last user left in it, so that a pool can hand it out again.</summary>
public interface IResetable
{
    void Reset();
}

/// <summary>A list that a pool can hand out again.</summary>
public class ResetableList<T> : List<T>, IResetable
{
    public void Reset() => Clear();
}
