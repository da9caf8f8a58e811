/*
 * Looks for a pre-registration car among the player's rewards, remembers it, and hands it over
 * when the map starts. A signed connection determines the case and subscribes OnGameModeStarted,
 * which checks the case again at each start, searches for the reward and tests the star condition.
 * Applying the reward goes through RirodudHelper and sets a flag on the player. From that flag
 * DeduceCurrentCase concludes that the matter is over, and the next mode start removes the
 * subscription.
 */
using Network;
using Purchase;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

/// <summary>The next step for a player who signed up before the game was released.</summary>
public enum PreRegistrationCase
{
    /// <summary>
    /// Also the result when no player profile is found.
    /// </summary>
    None = 0,
    Over = 1,
    CarDealerTutorial = 2,
    MapGenericReward = 3,
}

/// <summary>
/// Gives a car to players who signed up before the game was released. They get the car on the world map, once they have a star in a certain race.
/// </summary>
public sealed class PreRegistrationManager : Singleton<PreRegistrationManager>
{
    /// <summary>The race in which a star is required. If it isn't on the map, no star is required.</summary>
    [Authored]
    internal int _requiredRaceUIDForRewarding = int.MaxValue;

    private PreRegistrationCase _currentCase;
    /// <summary>
    /// Assigned together with the model and cleared together with it. While it is set,
    /// TryRetrievePreRegistrationReward doesn't search again.
    /// </summary>
    private RewardListPreRegistration? _preRegistrationVehicleReward;
    private ModelDescription? _preRegistrationVehicleModel;
    /// <summary>
    /// Holds back a second reward request while one is still unanswered.
    /// </summary>
    private bool _isRequesting;

    private static GameManager? Game => GameManager.TryGetInstance;

    /// <summary>
    /// Relies on the numeric order of the enum: 0 and 1 give false, 2 and 3 give true. A new case
    /// that still has a step to do needs a value above Over.
    /// </summary>
    public static bool IsAlive(PreRegistrationCase preRegistrationCase) => preRegistrationCase > PreRegistrationCase.Over;

    /// <summary>Returns the car that the player will get, or null.</summary>
    /// <param name="upgraded">Whether the car is upgraded.</param>
    public ModelDescription? GetPendingPreRegistrationVehicle(out bool upgraded)
    {
        upgraded = _preRegistrationVehicleReward is { Upgraded: true };
        return _preRegistrationVehicleModel;
    }

    /// <summary>Gives the player the reward. Does nothing if they have had it already.</summary>
    public void ApplyAndConsumePreRegistrationReward()
    {
        if (FindPlayer() is not { } player || _preRegistrationVehicleReward is not { } reward || reward.AlreadyConsumed)
            return;
        // RirodudHelper runs this callback after it has applied the reward and added the consume
        // request, but before it performs the pool. The upload added here therefore goes out in
        // the same pool.
        RirodudHelper.ApplyPreRegistrationReward(player, reward, pool =>
        {
            reward.AlreadyConsumed = true;
            // Sets the player's flag before the upload is added, so that the uploaded profile can
            // contain it.
            ValidatePreRegistration(player);
            QuorPlayerHelper.UploadProfilesPooled(
                ProfileUploadFlags.Player,
                ignoreDirty: false,
                callback: null,
                requestPool: pool,
                forcedOwnerProfile: player
            );
        });
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (Game?.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler += OnPlayerConnection;
    }

    protected override void OnAppPause(bool paused)
    {
        if (!paused && _currentCase == PreRegistrationCase.CarDealerTutorial)
            TryRetrievePreRegistrationReward(alsoAskServer: true);
    }

    protected override void OnDestroy()
    {
        if (Game is { } game)
        {
            // Removing a handler that was never added does nothing, so this also works if no
            // signed player ever connected.
            game.GameModeStarted -= OnGameModeStarted;
            if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
                initializer.ConnectionHandler -= OnPlayerConnection;
        }
        base.OnDestroy();
    }

    private void OnPlayerConnection(IPlayerProfile? profile, bool isSigned)
    {
        if (!isSigned)
            return;
        _currentCase = DeduceCurrentCase();
        if (!IsAlive(_currentCase))
            return;
        // Game can't be null here: without it FindPlayer finds no player, the case is None, and
        // the method has already returned.
        Game!.GameModeStarted += OnGameModeStarted;
        TryRetrievePreRegistrationReward(alsoAskServer: false);
    }

    private static PreRegistrationCase DeduceCurrentCase()
    {
        if (FindPlayer() is not { } player)
            return PreRegistrationCase.None;
        bool isOver = player.HasGameFlags(QuorPlayerProfile.GameFlags.PreRegistrationOver);
        return isOver ? PreRegistrationCase.Over : PreRegistrationCase.MapGenericReward;
    }

    private void TryRetrievePreRegistrationReward(bool alsoAskServer)
    {
        if (!IsAlive(_currentCase) || _preRegistrationVehicleReward is not null || FindPlayer() is not { } player)
            return;
        // The first eligible list wins, and later ones aren't examined.
        foreach (RewardList list in player.Rewards)
        {
            if (!IsEligiblePreRegistrationVehicle(list, out ModelDescription? model))
                continue;
            _preRegistrationVehicleReward = list as RewardListPreRegistration;
            _preRegistrationVehicleModel = model;
            break;
        }
        if (_preRegistrationVehicleReward is null && alsoAskServer && !_isRequesting)
            GetRewardsFromServer(player);
    }

    private void GetRewardsFromServer(QuorPlayerProfile player)
    {
        _isRequesting = true;
        RequestHelper.Instance.PerformGetRewards(player, (_, _) =>
        {
            // Searches the player's rewards again without asking the server, so an answer that
            // brings no car can't start an endless chain of requests.
            TryRetrievePreRegistrationReward(alsoAskServer: false);
            _isRequesting = false;
        });
    }

    /// <summary>Records that the player has had the reward.</summary>
    private void ValidatePreRegistration(QuorPlayerProfile player)
    {
        player.SetGameFlags(QuorPlayerProfile.GameFlags.PreRegistrationOver, value: true);
        _preRegistrationVehicleReward = null;
        _preRegistrationVehicleModel = null;
    }

    /// <summary>
    /// Accepts a list only if it is meant for pre-registration and one of its items leads to a
    /// vehicle bundle with a known model. Items that don't are skipped: with three items of which
    /// the second and third are cars, the second car is returned and the warning reports 3 items.
    /// </summary>
    private static bool IsEligiblePreRegistrationVehicle(RewardList list, out ModelDescription? model)
    {
        model = null;
        if (list.DeliveryType != RewardDeliveryType.PreRegistration || DatabaseManager.TryGetInstance is not { } database)
            return false;
        PurchaseDescription? offers = database.GetCatalog<PurchaseCatalog>()?.Description;
        foreach (string item in list.Items)
        {
            if (offers?.GetBundle(item) is not { } bundle || !PurchaseHelper.IsVehicleBundle(bundle))
                continue;
            model = database.GetCatalog<Catalog>()?.FindModelDescriptionByPurchasableBundleId(bundle.UniqueID);
            if (model is not null)
                break;
        }
        if (model is not null && list.Items.Count > 1)
        {
            Logger.LogWarning(
                nameof(PreRegistrationManager),
                $"{list.Items.Count} items were found while parsing the preregistration rewards. "
                    + "That is odd, we should have only one. The first car has been kept as reward."
            );
        }
        return model is not null;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        // Determined anew because the flag may have been set since the last mode started.
        _currentCase = DeduceCurrentCase();
        if (!IsAlive(_currentCase))
        {
            Game!.GameModeStarted -= OnGameModeStarted;
            return;
        }
        bool isMap = mode is global::Map.Map;
        TryRetrievePreRegistrationReward(alsoAskServer: !isMap && _currentCase == PreRegistrationCase.CarDealerTutorial);
        // False if there is no current map catalog or the race isn't in it, as is to be expected
        // with the default int.MaxValue.
        bool needsStar = MapElementCatalog.Current?.ContainsRace(_requiredRaceUIDForRewarding) == true;
        if (!isMap || _preRegistrationVehicleReward is null || FindPlayer() is not { } player)
            return;
        // A race without progression or with 0 stars fails the test, and 1 star is enough. The
        // reward stays remembered, so the next start of the map tries again.
        if (!needsStar || player.GetRaceProgression(_requiredRaceUIDForRewarding) is { Stars: > 0 })
            ApplyAndConsumePreRegistrationReward();
    }

    private static QuorPlayerProfile? FindPlayer()
    {
        // A missing game, a missing profile and a profile of another type all fail this test and
        // log the same error.
        if (Game?.PlayerProfile is QuorPlayerProfile player)
            return player;
        Logger.LogError(nameof(PreRegistrationManager), "Player profile cast failed");
        return null;
    }
}
