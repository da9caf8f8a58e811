namespace Zorvik.Tests;

/// <summary>An engine test that also runs the game's start-up code. Tests of routines and frame updates need this.</summary>
public abstract class GameTest : EngineTest
{
    protected GameTest() => StaticConstructorAttribute.Initialize();
}
