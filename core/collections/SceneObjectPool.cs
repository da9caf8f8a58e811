namespace Zorvik.Common;

/// <summary>Pools inactive scene objects below a container. New objects are clones of a template, or have the given components.</summary>
public class SceneObjectPool
{
    private readonly Stack<SceneObject> _stack;
    private readonly SceneObject? _template;
    private readonly Transform _container;
    private readonly Type[] _components;

    public SceneObjectPool(SceneObject? template, Transform container, int initialBufferSize, IEnumerable<Type>? components = null)
    {
        _stack = new Stack<SceneObject>(initialBufferSize);
        _template = template;
        _container = container;
        _components = [.. components ?? []];
    }

    public SceneObjectPool(Transform container, int initialBufferSize, IEnumerable<Type>? components = null)
        : this(null, container, initialBufferSize, components) { }

    /// <summary>Returns an object without a parent. A new clone is only active if its template is.</summary>
    public SceneObject New()
    {
        if (!_stack.TryPop(out SceneObject? sceneObject))
            return Create();
        sceneObject.Transform.SetParent(null, true);
        sceneObject.SetActive(true);
        return sceneObject;
    }

    public void Store(SceneObject sceneObject)
    {
        _stack.Push(sceneObject);
        sceneObject.SetActive(false);
        sceneObject.Transform.SetParent(_container, true);
    }

    /// <summary>Fills the pool in advance.</summary>
    public void Store(int instanceCount)
    {
        for (int i = 0; i < instanceCount; i++)
            Store(Create());
    }

    private SceneObject Create() => _template != null ? EngineObject.Clone(_template) : new SceneObject("", _components);
}
