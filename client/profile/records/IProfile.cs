/// <summary>A part of the player's profile that a server stores as well. Dirty parts have changes that weren't sent or saved yet.</summary>
public abstract class IProfile
{
    private bool _isDirty;

    public virtual void _SetDirty() => _isDirty = true;

    public virtual void _CleanDirty() => _isDirty = false;

    public virtual bool IsDirty() => _isDirty;

    /// <param name="ignoreDirty">Whether to write unchanged values as well.</param>
    public abstract JSONNode? ToJSONString(bool ignoreDirty);

    /// <summary>Returns whether the record could be read.</summary>
    public abstract bool SetFromJSON(JSONNode? profileJSON);

    /// <summary>Stores a value, and returns whether it has changed.</summary>
    protected bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        _SetDirty();
        return true;
    }
}
