namespace Lumora.MiniGames;

/// <summary>Tells the rest of the game how a level of the trend game goes.</summary>
public static class TikTokGameController
{
    /// <summary>Before the level is shown.</summary>
    public static event Action<TikTokLevelModel>? LoadingCompleted;
    public static event Action<TikTokChoiceModel>? CorrectChoiceCompleted;

    public static string GetPrefabAddress(string name) => $"Prefab/{name}";
    public static string GetSkeletonDataAssetAddress(string tag) => $"Spine/Objects/{tag}";
    public static string GetTrendIconAddress(string name) => $"Spine/Icons/{name}";
    public static string GetSoundAddress(string tag) => $"Sounds/{tag}";

    public static void OnLoadingCompleted(TikTokLevelModel level) => LoadingCompleted.Raise(level);
    public static void OnCorrectChoiceCompleted(TikTokChoiceModel choice) => CorrectChoiceCompleted.Raise(choice);
}

public sealed record TikTokLevelModel(TikTokTicket Ticket);

public sealed record TikTokChoiceModel(TikTokPoolConfig.TikTokPoolItem Item);
