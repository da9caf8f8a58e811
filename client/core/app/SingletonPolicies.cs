/// <summary>The policy of managers of which there is one for the whole game, placed in a scene by content.</summary>
public abstract class SingletonNotAutoCreatable;

/// <summary>The policy of managers of which there is one for each level, placed in it by content.</summary>
public abstract class SingletonNotAutoCreatableForLevel;

/// <summary>The policy of managers of which there is one for the whole game, made when it is first asked for.</summary>
public abstract class SingletonAutoCreatable;

/// <summary>The policy of managers of which there is one for each level, made when it is first asked for and gone with the level.</summary>
public abstract class SingletonAutoCreatableForLevel
{
    /// <summary>The root of the level being set up.</summary>
    public static SceneObject? CurrentLevel { get; set; }
}

public abstract class Singleton<T> : BaseSceneSingleton<T, SingletonNotAutoCreatable> where T : Singleton<T>;

public abstract class SingletonForLevel<T> : BaseSceneSingleton<T, SingletonNotAutoCreatableForLevel> where T : SingletonForLevel<T>;

public abstract class SingletonAutoCreatable<T> : BaseSceneSingleton<T, SingletonAutoCreatable> where T : SingletonAutoCreatable<T>;

public abstract class SingletonAutoCreatableForLevel<T> : BaseSceneSingleton<T, SingletonAutoCreatableForLevel>
    where T : SingletonAutoCreatableForLevel<T>;
