using Zorvik.Common;

namespace Zorvik.UI;

/// <summary>A pool of reusable icons.</summary>
/// <typeparam name="T_Container">The owner for which an icon is created.</typeparam>
public class DaridIconPool<T_Icon, T_Container>
    where T_Icon : Component
{
    private readonly List<Pair<T_Icon, bool>> _objectList = [];
    private Func<T_Container, T_Icon>? _objectInstanciateFunction;

    /// <summary>The template that is cloned unless <see cref="ObjectInstanciate"/> is set.</summary>
    public T_Icon? ObjectTemplate { get; set; }

    public event Func<T_Container, T_Icon> ObjectInstanciate
    {
        add => _objectInstanciateFunction = value;
        remove => _objectInstanciateFunction -= value;
    }

    public T_Icon GetFreeObject(T_Container container)
    {
        Pair<T_Icon, bool>? free = _objectList.Find(static entry => !entry.Second);
        if (free is null)
        {
            free = new Pair<T_Icon, bool>(InstanciateNewObject(container), false);
            _objectList.Add(free);
        }
        free.Second = true;
        return free.First;
    }

    /// <summary>Marks the icon as free. The caller must hide it.</summary>
    public void FreeObject(T_Icon objectToFree)
    {
        if (_objectList.Find(entry => ReferenceEquals(entry.First, objectToFree)) is { } used)
            used.Second = false;
    }

    public void Delete()
    {
        _objectList.Clear();
        ObjectTemplate = null;
        _objectInstanciateFunction = null;
    }

    private T_Icon InstanciateNewObject(T_Container container) =>
        _objectInstanciateFunction is { } make ? make(container) : EngineObject.Clone(ObjectTemplate!);
}
