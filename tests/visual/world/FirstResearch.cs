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

/// <summary>The lesson that follows a newcomer's first duel. With "--shot" and MENU_PICTURES=FOLDER it goes through it by itself and keeps a picture of each step.</summary>
public sealed class FirstResearch : VisualScene
{
    private const int Lesson = 4;

    private static readonly string? _folder = Environment.GetEnvironmentVariable("MENU_PICTURES");

    private static bool _isDone;

    public override string Shows => "a newcomer's first blueprint, and how it becomes a part of his car";
    public override bool NeedsContent => true;
    public override float PictureTime => _folder is null ? 20f : _isDone ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var guide = new SceneObject("Guide");
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Walk());

        private static void GiveBlueprint(JsonObject player)
        {
            JsonObject slot = Blueprints.SlotsOf(player)[0];
            (slot[Keys.RnD.Rarity.Value], slot[Keys.RnD.ResearchState.Value]) = (0, 1);
        }

        private IEnumerator Walk()
        {
            while (!GameManager.HasInstance || GameManager.Instance.CurrentGameMode is not Zorvik.Common.MainMenu.MainMenu || GameManager.Instance.CurrentGameLoopState != GameLoopState.Running
                || Transitions.TransitionManager.Instance.IsInTransition) yield return null;
            bool isKnown = false;
            WholeGame.Change(GiveBlueprint);
            RequestHelper.Instance.PerformUpdatePlayerProfile(GameManager.Instance.PlayerProfile!, _ => isKnown = true);
            while (!isKnown) yield return null;
            TutorialManager lessons = TutorialManager.Instance;
            DynamicTutorial lesson = lessons.GetDynamicTutorial(Lesson)!;
            lessons.RestartTutorial(lesson);
            lessons.RegisterTutorial(lesson);
            if (_folder is null) yield break;
            UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
            yield return Keep("1-blueprint");
            ResearchManagerUI.Instance._slotUIs[0].OnButtonClicked();
            PackRewardFeedback pack = KivoRewardFeedbackManager.Instance.PackRewardFeedback;
            for (int i = 0; i < 40 && lesson.TutorialSequence[2].State != TutorialState.Active; i++)
            {
                yield return new WaitSeconds(0.5f);
                pack.OnClick();
                pack.OnCloseClick();
            }
            yield return Keep("2-parts");
            menu.OpenPage(MainMenuPage.RnD);
            yield return Keep("3-fit");
            PerformancePartUIManager cards = PerformancePartUIManager.Instance;
            cards.PressPart(cards.PerformanceParts.First(static card => card.IsDraggable));
            cards.OnSelected(menu.RndPanel!.Deck.Sockets[0]);
            cards.PutTakenPart(menu.RndPanel.Deck.Sockets[0]);
            yield return Keep("4-fitted");
            BackButton.Instance.PerformBack();
            yield return Keep("5-free");
            _isDone = true;
        }

        private static IEnumerator Keep(string name)
        {
            yield return new WaitSeconds(1.5f);
            yield return WaitEndOfFrame.Instance;
            File.WriteAllBytes(Path.Combine(_folder!, $"{name}.png"), Screen.Capture().EncodePng());
        }
    }
}
