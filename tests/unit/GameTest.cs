namespace Zorvik.Tests;

/// <summary>An engine test in which the game's own services run: update hub, routines, operations.</summary>
public abstract class GameTest : EngineTest
{
    protected GameTest() => StaticConstructorAttribute.Initialize();
}
