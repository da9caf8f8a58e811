namespace Map;

/// <summary>Shows the map icons that are requested by the menus and visible to the camera.</summary>
public sealed class IconVisibility(List<MapInfo> mapInfoList, List<MapInfo> challengeMapInfoList)
{
    private bool _updateChallenges;

    /// <summary>Marks a place's icon as shown or hidden. Undiscovered places under clouds stay hidden, except new zones.</summary>
    public void ShowIcon(MapInfo mapInfo, bool enable)
    {
        if (!enable)
            mapInfo.VisibilityMarker = false;
        else if (mapInfo.IsDiscovered || mapInfo.IsVisibleOverClouds || mapInfo.Type == MapInfo.MapInfoType.NewZone)
            mapInfo.VisibilityMarker = true;
    }

    public void ShowList(List<MapInfo>? list, bool enable)
    {
        if (list is null)
        {
            Log.Info("ShowList : list nuls !");
            return;
        }
        foreach (MapInfo mapInfo in list)
            ShowIcon(mapInfo, enable);
    }

    /// <summary>Shows or hides the places of the list, and hides all their children.</summary>
    public void ShowListRecursive(List<MapInfo> list, bool enable)
    {
        foreach (MapInfo mapInfo in list)
        {
            ShowIcon(mapInfo, enable);
            if (mapInfo.Childrens is { } children)
                ShowListRecursive(children, enable: false);
        }
    }

    public void HideAllIcons() => ShowListRecursive(mapInfoList, enable: false);

    public void ShowOnlyIcon(MapInfo mapInfo)
    {
        HideAllIcons();
        ShowIcon(mapInfo, enable: true);
    }

    public void ShowOnlyFirstIconsAndTrack()
    {
        HideAllIcons();
        ShowList(mapInfoList, enable: true);
        ShowChallengeIcons(enable: true);
    }

    public void ShowFirstIcons(bool enable) => ShowList(mapInfoList, enable);

    public void ShowChallengeIcons(bool enable)
    {
        foreach (MapInfo challenge in challengeMapInfoList)
            challenge.VisibilityMarker = enable;
        _updateChallenges = true;
    }

    public void ShowShop()
    {
        if (mapInfoList.Find(static mapInfo => mapInfo.Type == MapInfo.MapInfoType.DeduzazovudIrad) is { } shop)
            ShowIcon(shop, enable: true);
    }

    public void ShowChampRaces(MapInfo championship, bool enable)
    {
        foreach (MapInfo race in championship.Childrens ?? [])
            race.VisibilityMarker = enable;
    }

    public void ShowLevels(List<MapInfo> list)
    {
        foreach (MapInfo mapInfo in list)
            if (mapInfo.Type is MapInfo.MapInfoType.CarDealer or MapInfo.MapInfoType.DeduzazovudIrad)
                ShowIcon(mapInfo, enable: true);
    }

    public void ApplyVisibility(bool force)
    {
        ApplyVisibility(mapInfoList, depth: 1, force);
        if (_updateChallenges)
            ApplyVisibility(challengeMapInfoList, depth: 0, force);
    }

    public void ApplyVisibility(List<MapInfo> list) => ApplyVisibility(list, depth: 1, force: false);

    /// <param name="depth">How many levels of children to update too.</param>
    /// <param name="force">Also updates unchanged places.</param>
    public void ApplyVisibility(List<MapInfo> list, int depth, bool force)
    {
        foreach (MapInfo mapInfo in list)
        {
            if (mapInfo == null)
                continue;
            bool shouldBeVisible = mapInfo.VisibilityMarker && mapInfo.CullingVisibilityMarker;
            bool canChange = shouldBeVisible ? mapInfo.CanBeVisible : mapInfo.CanBeInvisible;
            if (canChange && (force || shouldBeVisible != mapInfo.Visible))
            {
                mapInfo.Visible = shouldBeVisible;
                if (!force && mapInfo.Visible)
                    mapInfo.DaridIcon!.UpdateUI2DPosition();
            }
            if (depth >= 1 && mapInfo.Childrens is { } children)
                ApplyVisibility(children, depth - 1, force);
        }
    }

    /// <summary>Clears both lists of places, which are shared with the map.</summary>
    public void Delete()
    {
        mapInfoList.Clear();
        challengeMapInfoList.Clear();
    }
}
