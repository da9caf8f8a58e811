/// <summary>For managers with one instance for the whole game, which a scene must already contain.</summary>
public abstract class SingletonNotAutoCreatable;

/// <summary>For managers with one instance per level, which the level must already contain.</summary>
public abstract class SingletonNotAutoCreatableForLevel;

/// <summary>For managers with one instance for the whole game, created on first use.</summary>
public abstract class SingletonAutoCreatable;

/// <summary>For managers with one instance per level, created on first use and destroyed with the level.</summary>
public abstract class SingletonAutoCreatableForLevel
{
    /// <summary>The root object of the current level.</summary>
    public static SceneObject? CurrentLevel { get; set; }
}

public abstract class Singleton<T> : BaseSceneSingleton<T, SingletonNotAutoCreatable>
    where T : Singleton<T>;

public abstract class SingletonForLevel<T> : BaseSceneSingleton<T, SingletonNotAutoCreatableForLevel>
    where T : SingletonForLevel<T>;

public abstract class SingletonAutoCreatable<T> : BaseSceneSingleton<T, SingletonAutoCreatable>
    where T : SingletonAutoCreatable<T>;

public abstract class SingletonAutoCreatableForLevel<T> : BaseSceneSingleton<T, SingletonAutoCreatableForLevel>
    where T : SingletonAutoCreatableForLevel<T>;
