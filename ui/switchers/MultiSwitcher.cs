/// <summary>Base class of UI elements with several looks.</summary>
public abstract class MultiSwitcher : Component
{
    [Authored]
    internal int _currentIndex;

    public int CurrentIndex => _currentIndex;

    public virtual void Switch(int index) => _currentIndex = index;

    /// <summary>Returns whether the index is valid, and logs an error if it isn't.</summary>
    protected bool IsValidIndex(int index, int count)
    {
        if ((uint)index < (uint)count)
            return true;
        Logger.LogError(GetType().FullName, $"Index too high for switcher states : Index : {index}/ switcher : {count}");
        return false;
    }
}
