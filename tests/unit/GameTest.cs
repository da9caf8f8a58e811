namespace Zorvik.Tests;

/// <summary>
/// An engine test that also runs the start-up code of the game, which provides frame updates, routines and asynchronous operations.
/// </summary>
public abstract class GameTest : EngineTest
{
    protected GameTest() => StaticConstructorAttribute.Initialize();
}
