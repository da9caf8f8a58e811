using Zorvik.Tests.Game;

namespace Zorvik.Tests.Presentation;

/// <summary>The cinematic of the grid, as it ships.</summary>
public sealed class ShippedFilmTests : ShippedGameTest
{
    [Fact]
    public void EachShotOfTheIntroFilmStartsWithASound()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = ShippedFolder });
        StaticConstructorAttribute.Initialize();
        SceneObject film = EngineObject.Clone(Resources.Load<SceneObject>("Race/Film")!);
        // This component needs a race.
        film.GetComponent<IntroCamera>()!.Enabled = false;
        film.SetActive(true);
        StepFrames(3);
        Assert.Single(Heard());
        StepFrames(60);
        Assert.Empty(Heard());
        // The second sound plays at the first cut.
        StepFrames(192);
        Assert.Single(Heard());

        static SoundSource[] Heard() => [.. Scenes.FindComponents<SoundSource>().Where(static source => source.IsPlaying)];
    }
}
