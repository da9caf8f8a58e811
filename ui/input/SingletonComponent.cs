using System.Reflection;

namespace Zorvik.Inputs;

/// <summary>Names the resource from which a missing singleton is created.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SingletonTemplateAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>A singleton component of the input layer. Created at its first use if the scenes don't contain it.</summary>
public abstract class SingletonComponent<T> : Component
    where T : SingletonComponent<T>, new()
{
    private static readonly Lock lockObject = new();

    private static T? instance;
    private static bool hasInstance;

    static SingletonComponent() =>
        GameLoop.Ended += static () =>
        {
            instance = null;
            hasInstance = false;
        };

    /// <summary>The singleton. Null if none exists and the game isn't running.</summary>
    public static T? Instance => GetInstance();

    public static T? GetInstance()
    {
        lock (lockObject)
        {
            if (hasInstance)
                return instance;
            List<T> found = Scenes.FindComponents<T>();
            if (found.Count > 0)
            {
                instance = found[0];
                hasInstance = true;
                if (found.Count > 1)
                {
                    Log.Warning($"Multiple instances of singleton {typeof(T)} found; destroying all but the first.");
                    EnforceSingleton();
                }
            }
            else if (GameLoop.IsRunning && !MakeFromTemplate())
                CreateInstance();
            return hasInstance ? instance : null;
        }
    }

    public static void CreateInstance()
    {
        var holder = new SceneObject(typeof(T).FullName!);
        Log.Info($"Creating instance of singleton: {holder.Name}");
        instance = holder.AddComponent<T>();
        hasInstance = true;
    }

    /// <summary>Destroys all instances except the singleton.</summary>
    public static void EnforceSingleton()
    {
        lock (lockObject)
        {
            if (!hasInstance)
                return;
            foreach (T other in Scenes.FindComponents<T>())
                if (!ReferenceEquals(other, instance))
                    DestroyNow(other.SceneObject);
        }
    }

    /// <summary>
    /// Destroys all instances except the singleton. Returns false if this component isn't the singleton and therefore must not start.
    /// </summary>
    public bool SetupSingleton()
    {
        EnforceSingleton();
        return ReferenceEquals(Instance, this);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this))
            hasInstance = false;
    }

    private static bool MakeFromTemplate()
    {
        if (typeof(T).GetCustomAttribute<SingletonTemplateAttribute>() is not { } template)
            return false;
        if (Resources.Load<SceneObject>(template.Name) is not { } stored)
        {
            Log.Error($"Could not find template {template.Name} for singleton {typeof(T)}");
            return false;
        }
        SceneObject made = Clone(stored);
        made.Name = template.Name;
        if (made.GetComponent<T>() is not { } component)
        {
            Log.Warning($"Singleton {typeof(T)} has no component in its template {template.Name}");
            component = made.AddComponent<T>();
        }
        instance = component;
        hasInstance = true;
        return true;
    }
}
