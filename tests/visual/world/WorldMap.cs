/*
 * Plays the game from the main menu to the world map and on to the state named by MAP_STEP, then
 * allows the screenshot. Build starts the whole game and leaves a Guide behind that survives scene
 * changes. Its Lead routine waits for the menu, prepares the career, opens the map and runs
 * ShowStep, which picks a routine for the step. Control goes through the static _step, which many
 * of these routines read again to decide how far to go. The static _isReady reports the end back
 * to the scene.
 */
using System.Collections;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;
using static GameManager;
using Component = Engine.Component;
using MapInfo = Map.MapInfo;

namespace Zorvik.Visual.World;

/// <summary>The world map, opened from the main menu.</summary>
public sealed class WorldMap : VisualScene
{
    /// <summary>
    /// A name that no switch knows isn't an error: it shows the plain map, like "start".
    /// </summary>
    private static readonly string _step = Environment.GetEnvironmentVariable("MAP_STEP") ?? "start";
    /// <summary>
    /// Static, because the nested Guide sets it and the scene's ScreenshotTime reads it.
    /// </summary>
    private static bool _isReady;

    public override string Shows => "the world map: drag to move, zoom with the wheel, and open a championship";
    public override string Variables =>
        """
            MAP_STEP=start: the step for the screenshot. The others are:
                far, near, zone, cloud, news, stars, way          the map and its changes
                championship, locked, race, rivals, drive         the way to a race
                league, leagues, details, best, friends, season,
                competition, places, arena                        the league
                event, today, shuffled, open, cars, prize         contests and events
                challenges, player                                other players; with MAP_CARS=1 also their cars
            MAP_GUEST=1: the league before the player has joined
            MAP_PAD=1: with a gamepad
            """;
    public override bool NeedsContent => true;
    /// <summary>
    /// Loading takes an unknown time, so no fixed moment would do. The time stays out of reach
    /// until the guide is done, and is then already past.
    /// </summary>
    public override float ScreenshotTime => _isReady ? 0f : float.MaxValue;

    public override void Build()
    {
        // Friends are the members of the host's club. Without an invitation, there is no club.
        if (_step is "rivals" or "friends")
            Social.Club.Invitation = new Zorvik.Network.ServerInvitation("10.0.0.1", 27750, new string('a', 32));
        WholeGame.Start();
        var guide = new SceneObject("Guide");
        // Starting the game loads other scenes. Without this, the guide would be destroyed with
        // the present one and the routine would stop.
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Lead());

        /// <summary>
        /// The order matters: the career must be ready before the map opens and reads it, and the
        /// gamepad is plugged in before the step, so that the step's menus open with it.
        /// </summary>
        private static IEnumerator Lead()
        {
            while (!WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>())
                yield return null;
            PrepareCareer();
            GameManager.Instance.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
            while (!WholeGame.IsOpen<Map.Map>())
                yield return null;
            // "stars" has no case in ShowStep, so its screenshot comes right after these 1.6
            // seconds. The other steps give the map 4 seconds before they act.
            yield return new WaitSeconds(_step == "stars" ? 1.6f : 4f);
            // Only the presence of the variable counts, so MAP_PAD=0 plugs in a gamepad too.
            // MAP_GUEST and MAP_CARS work the same way.
            if (Environment.GetEnvironmentVariable("MAP_PAD") is not null)
                yield return TakeUpPad();
            yield return ShowStep(Map.Map.Current!);
            _isReady = true;
        }

        /// <summary>Gives the player the stars that the step needs, before the map is opened.</summary>
        private static void PrepareCareer()
        {
            // Steps without a case here, such as "far" or "championship", keep the career of a new
            // player.
            switch (_step)
            {
                // Unlike WholeGame.OpenWholeMap, this gives the stars but doesn't unlock or reveal
                // the zones, which leaves that to the map once it opens.
                case "zone" or "news" or "stars":
                    GameManager.Instance.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.OpenCareer();
                    QuorPlayerProgressionHelper.GiveAllStars();
                    if (_step == "stars")
                    {
                        QuorPlayerProfile career = QuorPlayerProgressionHelper.GetProfile()!;
                        // Points to the first race of the first event, with one star. It has to be
                        // set before the map opens.
                        career.AnimStarRaceID = career.Progression[0].EventProfiles[0].RaceProfiles[0].RaceUniqueID;
                        career.AnimStarRaceStars = 1;
                    }
                    break;
                case "way" or "locked" or "rivals":
                    FinishFirstRaces();
                    break;
                case "league" or "leagues" or "details" or "best" or "friends" or "season" or "competition" or "places" or "arena":
                case "event" or "today" or "shuffled" or "open":
                    WholeGame.OpenWholeMap();
                    break;
            }
            // The opening of the league is shown only once.
            if (_step == "arena")
                StoredPrefsHelper.DeleteKey("MapLeagueOpened");
        }

        /// <summary>
        /// Counts results without driving. For "way", all races of the first championship count as
        /// third places; for "locked" and "rivals", only its first race counts, as a win.
        /// </summary>
        private static void FinishFirstRaces()
        {
            GameManager.Instance.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.OpenCareer();
            ChampionshipSolo first = MapElementCatalog
                .Current!.FindEventsByType(MapElementType.ChampionshipSolo)
                .Cast<ChampionshipSolo>()
                .First();
            if (_step != "way")
                Zorvik.Race.CareerRuns.Count(first.UniqueID, first.RacesUIDs[0], rank: 1);
            else
                foreach (int race in first.RacesUIDs)
                    Zorvik.Race.CareerRuns.Count(first.UniqueID, race, rank: 3);
        }

        /// <summary>
        /// Returns at once for steps without a case, such as "start", "way" and "today". What they
        /// show comes from PrepareCareer and the wait in Lead alone.
        /// </summary>
        private static IEnumerator ShowStep(Map.Map map)
        {
            switch (_step)
            {
                case "zone":
                    // Adds to the wait in Lead: without a gamepad, "zone" is shown about 7.6
                    // seconds after the map opened, and "news" after 13.
                    yield return new WaitSeconds(3.6f);
                    break;
                case "news":
                    yield return new WaitSeconds(9f);
                    break;
                case "far" or "near":
                    // The two steps differ only in the distance value, 118 or 40. With a travel
                    // duration of 0, the camera needs no time to get there.
                    map.CameraFreeRoam!.AimAt(new Vector3(-20f, 0f, -20f), _step == "far" ? 118f : 40f, travelDuration: 0f);
                    yield return new WaitSeconds(1.5f);
                    break;
                case "league" or "leagues" or "details" or "best" or "friends" or "season" or "competition" or "places":
                    yield return ShowLeague();
                    break;
                case "arena":
                    map.CameraFreeRoam!.AimAt(Assets.Catalogs.MapRecords.LeaguePlace, 45f, travelDuration: 0f);
                    yield return new WaitSeconds(2.5f);
                    break;
                case "cloud":
                    yield return ShowCloud(map);
                    break;
                case "championship" or "race" or "rivals" or "drive":
                    yield return ShowChampionship(map);
                    break;
                case "locked":
                    // Looks for a championship that is locked although the player has enough
                    // stars, so that the press shows the other reason for a lock. It relies on the
                    // race that PrepareCareer counted.
                    MapInfo locked = map.MapInfoList.Find(static place =>
                        place is { Type: MapInfo.MapInfoType.Championship, IsLocked: true, IsNotEnoughStar: false, IsPvP: false }
                    )!;
                    locked.DaridIcon!.ButtonPressed();
                    yield return new WaitSeconds(3f);
                    break;
                case "shuffled" or "open" or "event":
                    yield return ShowDailyEvent(map);
                    break;
                case "challenges":
                    yield return ShowChallenges(map);
                    break;
                case "player":
                    yield return ShowPlayer(map);
                    break;
                case "cars" or "prize":
                    CarEventUI cars = map.CarEvents!.CarEventUI!;
                    if (_step == "prize")
                        cars.CarEventProfile.CurrentRaceIndex = 2;
                    cars.Show();
                    yield return new WaitSeconds(_step == "prize" ? 2.2f : 3f);
                    break;
            }
        }

        /// <summary>
        /// Opens the league menu, then the panel for the step. "league" has no case in the switch
        /// and stays on the first panel.
        /// </summary>
        private static IEnumerator ShowLeague()
        {
            LeagueManager.Instance.DisplayLeagueMenu();
            // The menu isn't there as soon as it is requested, so wait for it before using it.
            while (LeagueManager.Instance.LeagueMenu is null)
                yield return null;
            // With MAP_GUEST, the league isn't activated, and the menu shows what a player sees
            // before joining.
            if (Environment.GetEnvironmentVariable("MAP_GUEST") is null)
                LeagueManager.Instance.ActivateLeague();
            yield return new WaitSeconds(3f);
            UILeagueMenu league = LeagueManager.Instance.LeagueMenu!;
            switch (_step)
            {
                case "leagues":
                    league.DisplayAllLeaguesPanel();
                    break;
                case "details":
                    league.DisplayAllLeaguesPanel();
                    // The panel is looked up only after it has been displayed, as the lookup must
                    // not give null.
                    league.GetComponentInChildren<AllLeaguesPanel>()!.DisplayDetails((int)LeagueLevel.Pro);
                    break;
                case "best":
                    league.NextPanel();
                    break;
                case "friends":
                    league.SwitchToPanel(UILeagueMenu.PanelType.Friends);
                    // The rows need time to appear. If there are none, the click below is left out
                    // and the panel is shown as it is.
                    yield return new WaitSeconds(1.5f);
                    // A click on a row shows more about its player.
                    var friends = league.GetComponentInChildren<UIFriendsLeagueLeaderboard>()!;
                    friends.GetComponentInChildren<LeagueLeaderboardItem>()?.OnClickItem();
                    break;
                case "season":
                    league.SwitchToPanel(UILeagueMenu.PanelType.Season);
                    break;
                case "competition" or "places":
                    QuorLeagueProfile profile = QuorPlayerProgressionHelper.GetProfile()!.MapProfile.LeagueProfile;
                    DateTime now = ZorvikTime.UtcNow;
                    // Takes the first event that runs now. The start is included and the end is
                    // not, so an event that ends at this very moment doesn't count. At least one
                    // event must be running.
                    league.DisplayEventPanel(profile.Events.Find(each => each.StartDate <= now && each.EndDate > now)!.UniqueID);
                    if (_step == "places")
                        league.EventPanel!.ShowRewardsPanel();
                    break;
            }
            // Common to all panels. For "friends", it gives the details of the clicked row time to
            // open.
            yield return new WaitSeconds(2f);
        }

        private static IEnumerator ShowCloud(Map.Map map)
        {
            // Only a locked zone with places in it will do. Its ID also selects the cloud to
            // highlight.
            MapInfo zone = map.MapInfoList.Find(static place => place is { Type: MapInfo.MapInfoType.LockedZone, Childrens.Count: > 0 })!;
            map.CameraFreeRoam!.AimAt(zone.Transform.Position, 90f, travelDuration: 0f);
            yield return new WaitSeconds(1f);
            map.MapClouds!.HighlightCloud(zone.UniqueID, map, forceAutoHide: false);
            yield return new WaitSeconds(1.5f);
        }

        /// <summary>Opens the first championship, then its first race, and then starts this race, as far as the step goes.</summary>
        private static IEnumerator ShowChampionship(Map.Map map)
        {
            MapInfo championship = FindOpenChampionship(map);
            championship.DaridIcon!.ButtonPressed();
            // "championship" ends after 3 seconds with its panel open. The others wait 2 seconds,
            // until the icons of the races can be pressed.
            yield return new WaitSeconds(_step == "championship" ? 3f : 2f);
            if (_step == "championship")
                yield break;
            championship.Childrens![0].DaridIcon!.ButtonPressed();
            yield return new WaitSeconds(4f);
            // "race" and "rivals" take the same way and both end here. They differ in what was set
            // up before: the career and the club.
            if (_step != "drive")
                yield break;
            map.ChooseRaceMenu!.ButtonGoPressed();
            // Accepts any kind of race mode, and only once it runs and the transition is over. The
            // 3 seconds after it are therefore spent in the race.
            while (!WholeGame.IsOpen<IRaceMode>())
                yield return null;
            yield return new WaitSeconds(3f);
        }

        /// <summary>
        /// Gives the first match in the map's order. Callers use the result without a check, so an
        /// open championship must exist; a new career is expected to have one.
        /// </summary>
        private static MapInfo FindOpenChampionship(Map.Map map) =>
            map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.Championship && !place.IsLocked)!;

        /// <summary>
        /// Handles three steps: "event" goes through the shortcut button, "shuffled" stops during
        /// the reveal, and "open" skips the reveal.
        /// </summary>
        private static IEnumerator ShowDailyEvent(Map.Map map)
        {
            if (_step == "event")
            {
                // The first press shows the event, the second opens its page.
                for (int i = 0; i < 2; i++)
                {
                    map.OnButtonDailyEventShortcutPressed();
                    yield return new WaitSeconds(5f);
                }
                yield break;
            }
            MapInfo place = map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.DailyEvent)!;
            var today = (UIMapDaridIconFlashEvent)place.DaridIcon!;
            if (_step == "shuffled")
            {
                // The callback is empty, because nothing has to follow. The screenshot is taken
                // 3.3 seconds after the start of the reveal.
                today.Reveal(static () => { });
                yield return new WaitSeconds(3.3f);
                yield break;
            }
            // Sets the final state directly. The sprites must be updated after it, or the icon
            // would still show the old state.
            today.MarkAsRevealed();
            today.UpdateSprites();
            map.CameraFreeRoam!.AimAt(today.MapInfo!.Transform.Position, 45f, travelDuration: 0f);
            yield return new WaitSeconds(1f);
        }

        /// <summary>
        /// Plugging in alone may not be enough for the game to switch to the gamepad, so a button
        /// is pressed as well. It is held for 0.2 seconds, so that press and release fall into
        /// different frames.
        /// </summary>
        private static IEnumerator TakeUpPad()
        {
            InputDriver.PlugIn(1);
            yield return new WaitSeconds(1f);
            InputDriver.Press(1, SDL.SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER);
            yield return new WaitSeconds(0.2f);
            InputDriver.Release(1, SDL.SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER);
            yield return new WaitSeconds(1f);
        }

        /// <summary>
        /// Adds one challenge per state straight to the profile in memory, with the player as the
        /// receiver and 20 hours left. The services know nothing of them.
        /// </summary>
        private static IEnumerator ShowChallenges(Map.Map map)
        {
            QuorPlayerProfile career = QuorPlayerProgressionHelper.GetProfile()!;
            MapInfo race = FindOpenChampionship(map).Childrens![0];
            (string Name, QuorChallengeProfile.ChallengeState State)[] others =
            [
                ("Ada Okafor", QuorChallengeProfile.ChallengeState.Pending),
                ("Ben Lindqvist", QuorChallengeProfile.ChallengeState.ReceiverTurn),
                ("Dan Oduya", QuorChallengeProfile.ChallengeState.SenderTurn),
                ("Eve Marchetti", QuorChallengeProfile.ChallengeState.Finished),
            ];
            foreach ((string name, QuorChallengeProfile.ChallengeState state) in others)
            {
                career.Challenges.Add(
                    new QuorChallengeProfile
                    {
                        Sender = name,
                        SenderNickname = name,
                        Receiver = career.AuthLogin,
                        RacesUIDs = [race.UniqueID],
                        State = state,
                        Amount = 1200,
                        EndDate = ZorvikTime.UtcNow.AddHours(20),
                    }
                );
            }
            // Open the menu only after the challenges have been added, so that it finds them when
            // it builds its rows.
            map.OpenChallenges(race);
            yield return new WaitSeconds(0.5f);
            if (Environment.GetEnvironmentVariable("MAP_CARS") is null)
                yield break;
            // Indexes start at 0, so this presses the race button of the second row.
            map.ChallengesMenu!.Rows[1].OnRaceButtonClicked();
            yield return new WaitSeconds(4f);
        }

        /// <summary>Opens a player's profile, as from a row of a race's leaderboard.</summary>
        private static IEnumerator ShowPlayer(Map.Map map)
        {
            MapInfo championship = FindOpenChampionship(map);
            championship.DaridIcon!.ButtonPressed();
            yield return new WaitSeconds(2f);
            championship.Childrens![0].DaridIcon!.ButtonPressed();
            yield return new WaitSeconds(4f);
            UIMapLeaderboard board = map.ChooseRaceMenu!.PanelLeaderBoard;
            board.SceneObject.SetActive(true);
            // No row was clicked, so the cell gets the whole board as its target. This comes
            // before the cell's transform is passed on as the place for the panel.
            board.SelectedCell!.Target = (UiRect)board.Transform;
            PlayerInfoManager.Instance.DisplayPlayerInfoPanel(
                new PlayerInfoParameters(
                    PlayerInfoPanelType.Regular,
                    QuorPlayerProgressionHelper.GetProfile()!.GetSocialUserId(Social.SocialType.Dunvik),
                    Social.SocialType.Dunvik,
                    board.SelectedCell!.Transform,
                    championship.UsedEvent,
                    championship.Childrens[0].UsedRace,
                    CanViewCar: true,
                    HideOnOverflow: false
                )
            );
            // The panel is created with a delay. It was requested with the player's own ID, and
            // Initialize below then fills it with a made-up rival for the same race.
            while (PlayerInfoManager.Instance.PlayerInfoPanelUIContainer.ContainedMenu is null)
                yield return null;
            UIMapPlayerInfoPanel panel = PlayerInfoManager.Instance.PlayerInfoPanelUIContainer.ContainedMenu!;
            panel.Initialize(
                new QuorPlayerProfile
                {
                    AuthLogin = "4",
                    Nickname = "Dan Oduya",
                    FlagCountryCode = "GB",
                },
                isFriend: false,
                championship.UsedEvent,
                championship.Childrens[0].UsedRace,
                canViewCar: true,
                hideOnOverflow: false
            );
            if (Environment.GetEnvironmentVariable("MAP_CARS") is null)
                yield break;
            panel.OnButtonViewCarClicked();
            // The player doesn't exist, so the response contains no car. Set it here.
            yield return new WaitSeconds(1f);
            // Borrows the car that is selected in the player's own race menu. The content is shown
            // only after Init has filled it.
            panel._carStats!.Init(map.ChooseRaceMenu.VehicleSelectorMenu!.SelectedProfile, panel.Player, RoadType.Circuit);
            panel._carStats.ShowContent(true);
            yield return new WaitSeconds(1.5f);
        }
    }
}
