/*
 * Works out how far the player has come on the map and brings places, icons and the camera in line
 * with it. Some methods only answer a question from stars, locks and validation; others write
 * IsLocked or move places between lists. GetUnlockedChampListWhenChampJustValidated uses
 * IsChampUnLockedWhenChampNotValidated to tell new unlocks from older ones. The camera methods
 * turn a place into a point to aim at, and the one for the daily event casts the flying icon's ray
 * twice. FillIconRanks copies ranks from a RankingBoard to the icons.
 */
using DeduzazovudIrad;
using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Map;

// The player's progress, camera targets for places, and ranks on icons.
public static partial class MapUtils
{
    /// <param name="allowRaceWithStars">Whether the player may have won some of the race's stars already.</param>
    public static MapInfo? GetNextRaceSolo(MapInfo mapInfoChamp, Map map, bool allowRaceWithStars, bool returnFirstRaceIfNotFound)
    {
        if (Player is not { } player)
            return null;
        List<Race> races = QuorPlayerProgressionHelper.GetSortedRaces(mapInfoChamp.UniqueID);
        if (races.Count == 0)
            return null;
        HashSet<int> open = QuorPlayerProgressionHelper.GetUnlockedRaceIdListForChampionship(
            mapInfoChamp.UniqueID,
            (int)player.GetTotalStars()
        );
        // Takes the first race, in sorted order, that is both unlocked and has stars to win.
        Race? next = races.Find(race => open.Contains(race.UniqueID) && HasStarsToWin(race));
        // The fallback is the first race even if it is locked or has all its stars.
        if (next is null && returnFirstRaceIfNotFound)
            next = races[0];
        // The profile's Race is mapped back to the championship's child with the same id. The
        // result is null if there is no such child.
        return next is null ? null : mapInfoChamp.Childrens?.Find(child => child.UniqueID == next.UniqueID);

        bool HasStarsToWin(Race race)
        {
            int stars = QuorPlayerProgressionHelper.GetRaceStars(mapInfoChamp.UniqueID, race.UniqueID);
            // With false, a race that holds a single star is already passed over; with true, only
            // a race at the maximum is.
            return allowRaceWithStars ? stars < QuorPlayerProgressionHelper.MAX_STARS_PER_RACE : stars == 0;
        }
    }

    public static void UpdateChampionshipSoloLock(Map map, MapInfo champInfo)
    {
        // Without a player the locks stay as they are.
        if (Player is not { } player)
            return;
        HashSet<int> open = QuorPlayerProgressionHelper.GetUnlockedRaceIdForChampionship(
            champInfo.UniqueID,
            champInfo.UsedEvent?.AsChampionshipSolo(),
            (int)player.GetTotalStars()
        );
        // Sets the lock both ways, so a race missing from the set is locked again. Children of
        // other types are left alone.
        foreach (MapInfo race in champInfo.Childrens ?? [])
            if (race.Type == MapInfo.MapInfoType.Race)
                race.IsLocked = !open.Contains(race.UniqueID);
    }

    /// <summary>Collects the championships to complete before a locked one opens.</summary>
    public static void GetChampSoloToDoForUnlockList(MapInfo wantedMapInfo, List<MapInfo> resultList)
    {
        // Walks back through the prerequisites. If the wanted place needs B, and B is locked and
        // needs the open, unfinished A, the list gets A and not B. Results are appended to the
        // caller's list without a check for duplicates. A loop of locked places in NeededInfos
        // would recurse without end.
        foreach (MapInfo needed in wantedMapInfo.NeededInfos)
        {
            // A place with no prerequisites counts as available even while locked, because nothing
            // else could be done first to open it.
            bool isAvailable = !needed.IsLocked || needed.NeededInfos.Count == 0;
            if (isAvailable && !needed.IsComplete && !needed.IsValidated)
                resultList.Add(needed);
            else if (needed.NeededInfos.Count > 0)
                GetChampSoloToDoForUnlockList(needed, resultList);
        }
    }

    /// <summary>
    /// Call this after the validation has updated the locks, since it reads the current IsLocked.
    /// Each path adds at most one championship: the nearest later one that is open now and would
    /// not have been open without validatedChamp. On a path 10, 20, 30 where 10 was just validated
    /// and 20 is open, 20 is added, unless another path had already opened it.
    /// </summary>
    public static List<MapInfo> GetUnlockedChampListWhenChampJustValidated(MapInfo validatedChamp, List<MapInfo> champSoloList)
    {
        List<MapInfo> unlocked = [];
        ProgressionPathsConfiguration? progression = MapElementCatalog.Current?.ProgressionPathsConfiguration;
        foreach (ProgressionPath path in progression?.GetPathsContainingChampionship(validatedChamp.UniqueID) ?? [])
        {
            List<int> ids = path.ConstructChampionshipList();
            foreach (int id in ids.Skip(ids.IndexOf(validatedChamp.UniqueID) + 1))
            {
                if (
                    champSoloList.Find(place => place.UniqueID == id) is not { } next
                    || next.IsLocked
                    || IsChampUnLockedWhenChampNotValidated(id, validatedChamp.UniqueID, champSoloList)
                )
                    continue;
                // Two paths can lead to the same championship, which is listed once.
                if (!unlocked.Contains(next))
                    unlocked.Add(next);
                // Leaves this path even if the championship was already added through another one.
                break;
            }
        }
        return unlocked;
    }

    /// <summary>
    /// Returns whether a path would unlock the championship even if <paramref name="notValidatedChampId"/> weren't validated. If no path contains the
    /// championship, returns whether it is locked.
    /// </summary>
    public static bool IsChampUnLockedWhenChampNotValidated(int checkChampId, int notValidatedChampId, List<MapInfo> champSoloList)
    {
        ProgressionPathsConfiguration? progression = MapElementCatalog.Current?.ProgressionPathsConfiguration;
        List<ProgressionPath> paths = progression?.GetPathsContainingChampionship(checkChampId) ?? [];
        if (paths.Count == 0)
            return champSoloList.Find(place => place.UniqueID == checkChampId) is { IsLocked: true };
        // One satisfied path is enough. For championship 30 on the paths 10, 20, 30 and 40, 30,
        // with 10 as the one not validated, the first path fails, but a validated, unlocked 40
        // still gives true.
        return paths.Exists(Unlocks);

        bool Unlocks(ProgressionPath path)
        {
            List<int> ids = path.ConstructChampionshipList();
            int[] before = [.. ids.Take(ids.IndexOf(checkChampId))];
            // Being first on a path doesn't count as being unlocked by it, hence the length test;
            // TrueForAll alone is true for an empty array.
            return before.Length > 0 && Array.TrueForAll(before, IsMissingOrValidated);
        }

        bool IsMissingOrValidated(int id)
        {
            // An id without a place in champSoloList doesn't block the path. This is tested before
            // the comparison with notValidatedChampId.
            if (champSoloList.Find(place => place.UniqueID == id) is not { } place)
                return true;
            return id != notValidatedChampId && place is { IsLocked: false, IsValidated: true };
        }
    }

    /// <param name="justWinnedStars">Stars that the player has just won in the race <paramref name="raceToPatchId"/>. They don't count.</param>
    public static bool IsChampionshipWasValidated(MapInfo champInfo, int raceToPatchId, int justWinnedStars)
    {
        // Every race must have had at least one star before the win. Having no races at all also
        // gives true.
        return (champInfo.Childrens ?? []).TrueForAll(race => race.Type != MapInfo.MapInfoType.Race || GetFormerStars(race) > 0);

        // race.Stars must already include the new stars. A race with 2 stars, both just won, had 0
        // before and makes the result false; with 3 stars and 1 just won, it had 2 and passes.
        int GetFormerStars(MapInfo race) => race.UniqueID == raceToPatchId ? race.Stars - justWinnedStars : race.Stars;
    }

    /// <summary>Shows a championship above the clouds of its locked zone.</summary>
    public static void SetChampionshipLockedByZoneOverClouds(MapInfo info, List<MapInfo> mapInfoList)
    {
        info.IsVisibleOverClouds = true;
        info.IsLocked = true;
        info.CanBeVisible = true;
        info.DaridIcon?.UpdateSprites();
        // Moves the place from its zone's children to the top-level list. Don't call this while
        // enumerating mapInfoList, as the Add below would break the enumeration, and call it once
        // per place, as Add doesn't check for duplicates.
        mapInfoList
            .Find(zone => zone.Type == MapInfo.MapInfoType.LockedZone && zone.Childrens?.Contains(info) == true)
            ?.Childrens!.Remove(info);
        mapInfoList.Add(info);
    }

    public static void RefreshUnlockedZone(Map? map)
    {
        // Goes on only if the refresh returns a zone.
        if (map is null || MapBuilder.RefreshUnlockedZoneIfNeeded(map) is not { } zone)
            return;
        zone.DaridIconType = UIMapDaridIconMenu.MapDaridIconType.NewZone;
        foreach (MapInfo child in zone.Childrens ?? [])
            if (child is { Type: MapInfo.MapInfoType.Championship, IsPvP: false })
                CreateChampionshipRaceDaridIcons(child, map);
    }

    public static void CreateChampionshipRaceDaridIcons(MapInfo champInfo, Map map)
    {
        foreach (MapInfo race in champInfo.Childrens ?? [])
            map.DaridIconMenu.CreateRaceIcon(race, map);
    }

    /// <summary>Returns where to aim the camera, so that a place appears at <paramref name="targetRect"/> on the screen.</summary>
    public static Vector3 GetCameraTargetConfortPosition(
        MapInfo mapInfo,
        CameraFreeRoam cam,
        UiRect targetRect,
        CanvasScaler canvasScaler,
        float endDistance
    )
    {
        // The camera itself is used for the calculation, so its aim and distance are saved here
        // and restored before returning.
        Vector3 aimed = cam.GetCurrentlyAimedPoint();
        float distance = cam.CurrentDistance;
        Vector3 place = mapInfo.Transform.Position;
        // A duration of 0 puts the camera at the end distance without a travel, so the target is
        // computed from there.
        cam.AimAt(place, endDistance, travelDuration: 0f);
        // Turns an offset from the canvas centre into a fraction of the screen. At a reference
        // resolution of 1920 by 1080, a rect at (480, 0) gives (0.75, 0.5).
        var centre = (Vector2)targetRect.LocalPosition / canvasScaler.ReferenceResolution + new Vector2(0.5f, 0.5f);
        // Zero extents leave no room around the centre, so the place is aimed at that exact point.
        Vector3 target = cam.ComputeIdealAimTarget(
            place,
            new CameraComfortZone
            {
                ZonesCenter = centre,
                ComfortableZoneExtents = Vector2.Zero,
                UncomfortableZoneExtents = Vector2.Zero,
            }
        );
        cam.AimAt(aimed, distance, travelDuration: 0f);
        return target;
    }

    /// <summary>Finds the point on the ground that a camera with this pitch sees behind a flying icon.</summary>
    public static bool GetCameraFreeRoamTargetForFlyingIcon(
        Vector3 pos,
        float pitch,
        MeshCollider collider,
        out Vector3 target,
        out float distance
    )
    {
        // Ground farther away than this counts as a miss.
        const float MaxRayLength = 1000f;
        // The ray starts at the icon and uses only the pitch, so the result fits a camera with no
        // yaw or roll.
        bool isHit = collider.RayCast(new Ray(pos, Quaternion.Euler(pitch, 0f, 0f) * Vector3.Forward), MaxRayLength, out RayHit hit);
        target = isHit ? hit.Point : Vector3.Zero;
        distance = isHit ? Vector3.Distance(pos, hit.Point) : 0f;
        return isHit;
    }

    public static bool GetCameraFreeRoamPositionForDailyEvent(
        Map map,
        MapInfo? dailyInfo,
        out Vector3 targetPosition,
        out float totalDistance
    )
    {
        // Set up front, so that each early return leaves zeros with the false result.
        targetPosition = Vector3.Zero;
        totalDistance = 0f;
        if (dailyInfo is null || map.CameraFreeRoam is not { } camera || map.ColliderForCamera is not { } ground)
            return false;
        Vector3 place = dailyInfo.Transform.Position;
        float endDistance = map.MapParameters.TravelCamDailyEventEndDistance;
        // The pitch depends on the camera's distance, which in turn depends on how far behind the
        // icon the ground lies. This first ray, at the pitch for maximum distance, gives an
        // estimate of that gap.
        if (!GetCameraFreeRoamTargetForFlyingIcon(place, camera._pitchAtMaxDistance, ground, out _, out float first))
            return false;
        // The second ray uses the pitch for the estimated distance. With an end distance of 50 and
        // a first gap of 30, that is the pitch for 80.
        float endPitch = camera.GetPitchForDistance(endDistance + first);
        if (!GetCameraFreeRoamTargetForFlyingIcon(place, endPitch, ground, out Vector3 target, out float second))
            return false;
        targetPosition = target;
        // The distance is measured from the ground point, so the gap is added to keep the camera
        // endDistance away from the icon. A second gap of 34 gives 84 in the example above.
        totalDistance = endDistance + second;
        return true;
    }

    /// <summary>Shows the player's rank at each event or race. Locked places show none.</summary>
    /// <param name="isEvent">Only shows ranks of events that the player is registered for.</param>
    public static void FillIconRanks(RankingBoard rankingBoard, List<MapInfo> mapInfoList, bool isEvent)
    {
        foreach (MapInfo place in mapInfoList)
        {
            bool hasRank = place.IsPvP || place.Type == MapInfo.MapInfoType.Race;
            // The pattern tests only the reference, while == can use an operator overloaded by the
            // engine's objects, so the two null tests can differ.
            if (!hasRank || place.DaridIcon is not { } icon || icon == null || icon.TextRank is not { } text)
                continue;
            // In event mode, places that aren't PvP are blanked too, which includes ordinary
            // races.
            if (isEvent && (!place.IsPvP || !EventHelpers.IsRegisteredToEvent(place.UniqueID)))
                text.Text = "";
            else if (rankingBoard.TryGetRank(place.UniqueID, out int rank))
                RankFieldHelpers.FormatRankWithTextSize(text, rank, emptyIfRankZero: true);
            else if (place.UsedEvent is Tuto)
                text.Text = "";
            else
                Log.Warning($"[Map] RankingBoard : Impossible to find : {place.UniqueID}");
            // Runs after each branch above, so a text blanked earlier is still switched on for an
            // unlocked place. After the warning, the text keeps its former content.
            text.SceneObject.SetActive(!place.IsLocked);
        }
    }
}
