/*
 * Plays the whole game up to a chosen step of a visit to the car dealer, so that a screenshot can
 * be taken there. Build starts the game and a Guide, whose routine waits for the main menu, opens
 * the dealer and then presses the same buttons as a player would. DEALER_STEP decides how far it
 * goes. When the routine ends it sets _isReady, which ScreenshotTime reads.
 */
using System.Collections;
using Vehicle;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Tests.Net;
using Zorvik.UI;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The showroom of a car dealer on the world map.</summary>
public sealed class CarDealer : VisualScene
{
    private static readonly string _step = Environment.GetEnvironmentVariable("DEALER_STEP") ?? "car";
    private static bool _isReady;

    public override string Shows => "a car dealer: click a car to look at it, and buy it to see its cinematic. Escape goes back";
    public override string Variables => "DEALER_STEP=intro, hall, car, beside, locked or film: the step for the screenshot";
    public override bool NeedsContent => true;
    /// <summary>
    /// Changes from float.MaxValue to 0 when the routine ends, so the value must be read again
    /// while the scene runs.
    /// </summary>
    public override float ScreenshotTime => _isReady ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var guide = new SceneObject("Guide");
        // The game changes scenes on the way to the dealer, and the guide's routine has to outlive
        // them.
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Lead());

        private static IEnumerator Lead()
        {
            while (!WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>())
                yield return null;
            _ = new DealerVisit();
            // The intro is normally shown only once.
            DunvikDebugManager.Instance.DebugSettings._alwayShowLevelIntroCinematics = _step == "intro";
            DealerVisit.Open(DealerVisit.Describe(_step == "locked" ? DealerPurchaseState.Locked : DealerPurchaseState.Default));
            // Index 2 is the car that later steps select, so all steps but the intro also wait
            // until it is selectable. Current is read only once the dealer is open.
            while (!WholeGame.IsOpen<VehicleDealer>() || (_step != "intro" && !VehicleDealer.Current!.IsVehicleIndexSelectable(2)))
                yield return null;
            yield return new WaitSeconds(_step == "intro" ? 3f : 0.5f);
            // Ends the introduction, if one is playing, through its own skip button.
            if (_step != "intro" && Scenes.FindComponent<UICameraIntroCommon>() is { } film)
                film.SkipButton.Clicked.Invoke();
            if (_step != "intro")
                yield return new WaitSeconds(1.5f);
            // The intro and the hall need no selected car. Any other value, even an unknown one,
            // selects car 2.
            if (_step is not ("intro" or "hall"))
            {
                VehicleDealer.Current!.VehicleStandsMenu!.OnCarPressed(2);
                yield return new WaitSeconds(2.5f);
            }
            if (_step == "beside")
            {
                ShowFigures(VehicleDealer.Current!.GetActorAtIndex(2)!);
                yield return new WaitSeconds(4f);
            }
            // Buys the car and, once the dialog has had a second to open, confirms with its first
            // button. From the moment the car is selectable, this step takes 0.5 + 1.5 + 2.5 + 1 +
            // 4 = 9.5 seconds.
            if (_step == "film")
            {
                VehicleDealer.Current!.VehiclePurchaseMenu.OnButtonPurchasePressed();
                yield return new WaitSeconds(1f);
                MessageBoard
                    .ConfirmDialogManager.Instance.MessageBoardMenuUIContainer!.ContainedMenu!.DialogButtons[0]
                    .Button.Clicked.Invoke();
                yield return new WaitSeconds(4f);
            }
            _isReady = true;
        }

        /// <summary>Shows the car's figures on a board beside the car, together with the figures for the best parts.</summary>
        private static void ShowFigures(Actor car)
        {
            Canvas board = UiKit.Screen("Beside the car");
            // A scaler fits a canvas to the screen, but here LocalScale sets the size: 1000 units
            // become 2.2 in the world.
            Engine.EngineObject.DestroyNow(board.GetComponent<CanvasScaler>());
            board.Mode = CanvasMode.World;
            board.UiRect.SizeDelta = new Vector2(CarFigures.Width, CarFigures.Height);
            board.UiRect.LocalScale = new Vector3(0.0022f, 0.0022f, 0.0022f);
            board.UiRect.Position = car.Transform.Position + new Vector3(-1.9f, 1.3f, 0f);
            UiRect box = UiKit.Box(board, "Figures").Fill();
            // Keeps the menu inactive until its _autoFlipTransform is set.
            box.SceneObject.SetActive(false);
            var menu = CarFigures.Add<UIStatisticsMenuWorld>(box);
            menu._autoFlipTransform = (UiRect)box.GetChild(0);
            box.SceneObject.SetActive(true);
            menu.Display(car, RoadType.Circuit);
            menu.CompareTo(new VehicleCharacteristicsComputationData(VehicleUtils.CreateProfileAtOverallPower(car.ModelDescription!, 1f)));
        }
    }
}
