/*
 * Starts the whole game and lets a routine act as the player in two research tutorials. Build only
 * starts the game and a Guide object. Its Walk routine waits for the main menu, puts a blueprint
 * into the player's profile, starts a lesson and presses the buttons that a player would. Without
 * MENU_PICTURES it stops once the first lesson has started and leaves the rest to whoever is
 * watching. With it, Walk saves eight numbered pictures and then sets _isDone, which tells the
 * scene that the run is over.
 */
using System.Collections;
using System.Text.Json.Nodes;
using Network;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI;
using Zorvik.Servers;
using static GameManager;
using Component = Engine.Component;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Visual.World;

/// <summary>The tutorials after a new player's first duels.</summary>
public sealed class FirstResearch : VisualScene
{
    private const int Lesson = 4;
    private const int Copies = 7;

    private static readonly string? _folder = Environment.GetEnvironmentVariable("MENU_PICTURES");

    /// <summary>
    /// Static because the nested Guide sets it and the scene reads it, with no reference between
    /// the two.
    /// </summary>
    private static bool _isDone;

    public override string Shows => "a new player's first blueprint, and the part that results from it";
    public override string Variables => "MENU_PICTURES=FOLDER: with --shot, plays automatically and saves a screenshot of each step there";
    public override bool NeedsContent => true;
    /// <summary>
    /// With a folder, the time stays out of reach until Walk has finished, then drops to 0 so that
    /// the scene's own picture falls due at once.
    /// </summary>
    public override float ScreenshotTime =>
        _folder is null ? 20f
        : _isDone ? 0f
        : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var guide = new SceneObject("Guide");
        // Walk runs on this object, so it has to outlive the scene changes on the way to the main
        // menu.
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Walk());

        /// <param name="part">The part that the blueprint contains, or null for a random one.</param>
        private static IEnumerator GiveBlueprint(int? part = null)
        {
            WholeGame.Change(player =>
            {
                // Both lessons use the first slot, so the second blueprint overwrites the rarity
                // and state that the first one left there.
                JsonObject slot = Blueprints.SlotsOf(player)[0];
                slot[Keys.RnD.Rarity.Value] = 0;
                slot[Keys.RnD.ResearchState.Value] = 1;
                if (part is { } found)
                    slot[Keys.RnD.PerfsPartsDescsUIDs.Value] = new JsonArray(found);
            });
            bool isKnown = false;
            // The callback ignores its argument and only notes that an answer came. The loop
            // yields frame by frame until then, so that the lesson does not start on the old
            // profile.
            RequestHelper.Instance.PerformUpdatePlayerProfile(GameManager.Instance.PlayerProfile!, _ => isKnown = true);
            while (!isKnown)
                yield return null;
        }

        private static DynamicTutorial Teach(int number)
        {
            TutorialManager lessons = TutorialManager.Instance;
            DynamicTutorial lesson = lessons.GetDynamicTutorial(number)!;
            lessons.RestartTutorial(lesson);
            lessons.RegisterTutorial(lesson);
            return lesson;
        }

        /// <summary>Turns the cards until the given step of the tutorial has begun.</summary>
        private static IEnumerator SkipReveal(DynamicTutorial lesson, int step)
        {
            PackRewardFeedback pack = KivoRewardFeedbackManager.Instance.PackRewardFeedback;
            // At most 40 tries, half a second apart, so about 20 seconds. After that the caller
            // goes on even if the step has not begun.
            for (int i = 0; i < 40 && lesson.TutorialSequence[step].State != TutorialState.Active; i++)
            {
                yield return new WaitSeconds(0.5f);
                pack.OnClick();
                pack.OnCloseClick();
            }
        }

        private IEnumerator Walk()
        {
            while (!WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>())
                yield return null;
            yield return GiveBlueprint();
            DynamicTutorial lesson = Teach(Lesson);
            if (_folder is null)
                yield break;
            UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
            yield return SavePageScreenshot("1-blueprint");
            ResearchManagerUI.Instance._slotUIs[0].OnButtonClicked();
            yield return SkipReveal(lesson, 2);
            yield return SavePageScreenshot("2-parts");
            menu.OpenPage(MainMenuPage.RnD);
            yield return SavePageScreenshot("3-fit");
            PerformancePartUIManager cards = PerformancePartUIManager.Instance;
            // First throws if no card can be dragged, so the reveal must have delivered a part by
            // now.
            cards.PressPart(cards.PerformanceParts.First(static card => card.IsDraggable));
            cards.OnSelected(menu.RndPanel!.Deck.Sockets[0]);
            cards.PlacePickedPart(menu.RndPanel.Deck.Sockets[0]);
            yield return SavePageScreenshot("4-fitted");
            BackButton.Instance.PerformBack();
            yield return SavePageScreenshot("5-free");
            // Names the very part that now sits in the socket, so that this blueprint yields a
            // second copy of it instead of something else.
            yield return GiveBlueprint(menu.RndPanel.Deck.Sockets[0].PartUI!.Part!.PartDescUID);
            lesson = Teach(Copies);
            yield return SkipReveal(lesson, 3);
            yield return SavePageScreenshot("6-copies");
            Scenes.FindComponent<Tuto_HighlightDialog>()!.OnValidateButtonPressed();
            yield return SavePageScreenshot("7-better");
            RnDUpgradeMenu.Instance.Hide();
            yield return SavePageScreenshot("8-duel");
            _isDone = true;
        }

        private static IEnumerator SavePageScreenshot(string name)
        {
            // The pause gives the page time to settle, and at the end of the frame the picture is
            // fully drawn. _folder cannot be null here, since Walk stops earlier without one.
            yield return new WaitSeconds(1.5f);
            yield return WaitEndOfFrame.Instance;
            File.WriteAllBytes(Path.Combine(_folder!, $"{name}.png"), Screen.Capture().EncodePng());
        }
    }
}
