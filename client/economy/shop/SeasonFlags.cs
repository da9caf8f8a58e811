using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Shows where a season is driven: a flag for each of its grands prix.</summary>
internal static class SeasonFlags
{
    /// <param name="flags">Those that are shown. The former ones go.</param>
    /// <param name="loaded">Told for each flag.</param>
    /// <returns>How many there are.</returns>
    public static int Fill(List<Image> flags, GPEventSeasonDescription season, Image? model, SceneObject? container, PriorityLoad priority, Action<Sprite>? loaded = null)
    {
        Clear(flags);
        if (model == null || container == null) return 0;
        foreach (int uid in season.GPEventDescriptionUIDs)
        {
            if (GPEventHelper.GetEventDescription<GPEventDescription>(uid)?.GetFirstTrack(out _) is not { } track)
            {
                Logger.LogError(nameof(SeasonFlags), $"Can not find GPEvent for UID : {uid}");
                continue;
            }
            Image flag = EngineObject.Clone(model, container.Transform);
            flag.SceneObject.SetActive(true);
            flags.Add(flag);
            UIHelpers.LoadImage(track.FlagSpritePath, flag, loaded, typeof(SeasonFlags), priority);
        }
        return flags.Count;
    }

    public static void Clear(List<Image> flags)
    {
        foreach (Image flag in flags)
            if (flag != null) EngineObject.Destroy(flag.SceneObject);
        flags.Clear();
    }
}
