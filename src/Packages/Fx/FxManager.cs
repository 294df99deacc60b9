using System.Numerics;
using Engine;

namespace Velmoran;

/// <summary>Lends particle effects by name, so that nothing is created or destroyed while the game is played.</summary>
public sealed class FxManager : SettingsAsset
{
    private const string Address = "FXs";

    private static readonly List<PoolableFx> Used = [];
    private static FxManager? _instance;

    public List<EffectGroup> Groups = [];
    public List<Fx?> Effects = [];

    /// <summary>The registry of all effects. Without its asset it is empty, and the game runs without effects.</summary>
    public static FxManager Instance => _instance != null ? _instance : _instance = Load();

    /// <summary>The effects that are lent now, in the order in which they were taken.</summary>
    public static IReadOnlyList<PoolableFx> UsedEffects => Used;

    /// <summary>Checks the registry and starts to make the copies. Called once, right after the first scene.</summary>
    public static void Init()
    {
        Used.Clear();
        var names = new HashSet<string>();
        foreach (var fx in Instance.Effects)
            if (fx is not null && !names.Add(fx.Name))
                Log.Error($"[FX] Эффект {fx.Name}уже присутствует.");
        FxPool.Init([.. Instance.Effects], null);
    }

    /// <summary>Lends an effect, or returns null for an unknown name. The caller sets its layer with <see cref="PoolableFx.SetLayer"/>.</summary>
    /// <param name="autoRelease">Whether the effect comes back by itself when its particles have gone.</param>
    public static PoolableFx? Get(string type, Transform? parent, Vector3 localPosition = default, bool autoRelease = true)
    {
        if (FxPool.Get(type, parent, localPosition) is not { } fx)
            return null;
        fx.AutoRelease = autoRelease;
        Used.Add(fx);
        return fx;
    }

    /// <inheritdoc cref="Get"/>
    public static PoolableFx? GetAndPlay(string type, Transform? parent, Vector3 localPosition = default, bool autoRelease = true) =>
        Get(type, parent, localPosition, autoRelease)?.Play();

    /// <summary>Takes an effect back. Does nothing when it is back already.</summary>
    public static void Release(PoolableFx? fx)
    {
        if (fx != null && Used.Remove(fx))
            FxPool.Release(fx);
    }

    public static void Release(EffectGroup group)
    {
        foreach (var used in Used.FindAll(used => Instance.Effects.Exists(fx => fx?.Name == used.Name && fx.Group.Name == group.Name)))
            Release(used);
    }

    internal static void Forget(PoolableFx fx) => Used.Remove(fx);

    private static FxManager Load()
    {
        if (Resources.Load<FxManager>(Address) is { } shipped)
            return shipped;
        Log.Info($"Created new {Address}");
        return new();
    }
}
