using System.Collections;
using Zorvik.Common.Player;
using Zorvik.UI;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The world map, opened from the main menu. MAP_STEP stops at "start", "far", "near", "championship", "race", "drive", "cars", "prize", "zone", "news" or "stars" for the picture.</summary>
public sealed class WorldMap : VisualScene
{
    private static readonly string _step = Environment.GetEnvironmentVariable("MAP_STEP") ?? "start";
    private static bool _isReady;

    public override string Shows => "the world map: drag the land along, come nearer with the wheel, and open a championship";
    public override bool NeedsContent => true;
    public override float PictureTime => _isReady ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var guide = new SceneObject("Guide");
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Lead());

        private static bool IsOpen<T>() where T : IGameMode => GameManager.HasInstance && GameManager.Instance.CurrentGameMode is T
            && GameManager.Instance.CurrentGameLoopState == GameLoopState.Running && !Transitions.TransitionManager.Instance.IsInTransition;

        private static IEnumerator Lead()
        {
            while (!IsOpen<Zorvik.Common.MainMenu.MainMenu>()) yield return null;
            if (_step is "zone" or "news" or "stars")
            {
                GameManager.Instance.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.OpenCareer();
                QuorPlayerProgressionHelper.GiveAllStars();
                if (_step == "stars")
                {
                    QuorPlayerProfile career = QuorPlayerProgressionHelper.GetProfile()!;
                    (career.AnimStarRaceID, career.AnimStarRaceStars) = (career.Progression[0].EventProfiles[0].RaceProfiles[0].RaceUniqueID, 1);
                }
            }
            GameManager.Instance.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
            while (!IsOpen<Map.Map>()) yield return null;
            yield return new WaitSeconds(4f);
            Map.Map map = Map.Map.Current!;
            if (_step == "zone") yield return new WaitSeconds(3.6f);
            if (_step == "news") yield return new WaitSeconds(9f);
            if (_step is "far" or "near")
            {
                map.CameraFreeRoam!.AimAt(new Vector3(-20f, 0f, -20f), _step == "far" ? 118f : 40f, travelDuration: 0f);
                yield return new WaitSeconds(1.5f);
            }
            if (_step is "championship" or "race" or "drive")
            {
                Map.MapInfo championship = map.MapInfoList.Find(static place => place.Type == Map.MapInfo.MapInfoType.Championship && !place.IsLocked)!;
                championship.DaridIcon!.ButtonPressed();
                yield return new WaitSeconds(_step == "championship" ? 3f : 2f);
                if (_step != "championship")
                {
                    championship.Childrens![0].DaridIcon!.ButtonPressed();
                    yield return new WaitSeconds(4f);
                }
                if (_step == "drive")
                {
                    map.ChooseRaceMenu!.ButtonGoPressed();
                    while (!IsOpen<IRaceMode>()) yield return null;
                    yield return new WaitSeconds(3f);
                }
            }
            if (_step is "cars" or "prize")
            {
                CarEventUI cars = map.CarEvents!.CarEventUI!;
                if (_step == "prize") cars.CarEventProfile.CurrentRaceIndex = 2;
                cars.Show();
                yield return new WaitSeconds(_step == "prize" ? 2.2f : 3f);
            }
            _isReady = true;
        }
    }
}
