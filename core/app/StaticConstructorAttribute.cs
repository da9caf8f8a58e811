using System.Reflection;
using System.Runtime.CompilerServices;

/// <summary>
/// Marks a type whose static constructor must run before the first level loads. Static methods named `StaticConstructor` are also called then.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class StaticConstructorAttribute : Attribute
{
    // These types start first, in this order. Queued operations are therefore updated before routines in each frame.
    private static readonly Type[] _first = [typeof(AsyncOperationManager), typeof(SceneUpdateManager), typeof(RoutineManager)];

    private static readonly Lazy<Type[]> _types = new(static () => [.. _first, .. GameTypes().Except(_first).Where(HasStartUp)]);

    private static bool initialized;

    static StaticConstructorAttribute() => GameLoop.Ended += static () => initialized = false;

    /// <summary>Searches for the types on another thread, because the search takes a while.</summary>
    public static void Prepare() => Task.Run(static () => _types.Value);

    /// <summary>
    /// Calls the marked static constructors and all `StaticConstructor` methods. Further calls do nothing until the game loop has ended.
    /// </summary>
    public static void Initialize()
    {
        if (initialized)
            return;
        initialized = true;
        Start(_types.Value);
    }

    internal static void Start(IEnumerable<Type> types)
    {
        var called = new HashSet<Type>();
        foreach (Type type in types)
        {
            if (type.IsDefined(typeof(StaticConstructorAttribute), inherit: true))
                RunAndLogErrors(() => RuntimeHelpers.RunClassConstructor(type.TypeHandle));

            // Subclasses find the method of their base class, which must run only once.
            if (StartUpMethod(type) is { } method && called.Add(method.DeclaringType!))
                RunAndLogErrors(() => method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null));
        }
    }

    private static void RunAndLogErrors(Action start)
    {
        try
        {
            start();
        }
        catch (Exception error)
        {
            Log.Exception(error is TypeInitializationException { InnerException: { } cause } ? cause : error);
        }
    }

    private static IEnumerable<Type> GameTypes() => GameAssemblies.LoadAll().SelectMany(static assembly => assembly.GetTypes());

    private static bool HasStartUp(Type type) =>
        !type.ContainsGenericParameters
        && (type.IsDefined(typeof(StaticConstructorAttribute), inherit: true) || StartUpMethod(type) is not null);

    private static MethodInfo? StartUpMethod(Type type) =>
        type.GetMethod(
            "StaticConstructor",
            BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy,
            []
        );
}
