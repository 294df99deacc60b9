using Lumora.Tutorials;

namespace Lumora;

/// <summary>Starts flights of currency particles and keeps them visible: they move to the layer below when the view closes on which they started, and
/// above a lesson while it runs.</summary>
public static class CurrencyFlyFx
{
    /// <summary>All flights, each with the layer on which it belongs. A lesson may have lifted it above that.</summary>
    private static readonly Dictionary<CurrencyFx, int> Homes = [];
    private static bool _hearsViews;

    public static IReadOnlyCollection<CurrencyFx> Flights => Homes.Keys;

    /// <summary>Starts a flight of particles. It returns null, with a warning, if the type or the layer is unknown.</summary>
    /// <param name="isIncome">Whether the particles first burst apart. Otherwise they fly straight, one after the other.</param>
    /// <param name="isRandomPosition">Has no effect: particles always burst to random places.</param>
    /// <param name="useUniversal">Whether <paramref name="type"/> names a look of the universal particle. Otherwise it names an effect.</param>
    public static CurrencyFx? GetAndPlay(string type, Vector3 startPosition, Vector3 targetPosition, int layer, int particlesCount,
        float bounceDuration, float flyDuration, bool isIncome, bool isRandomPosition, bool useUniversal)
    {
        if (layer is not (LayerHelper.Page or LayerHelper.Popup or LayerHelper.MessageBox or LayerHelper.Interactive))
        {
            Log.Warning($"[CurrencyFlyFx] Nothing flies on layer {layer}");
            return null;
        }
        var z = Math.Min(startPosition.Z, targetPosition.Z) - 0.1f;
        var route = new CurrencyFx.Route(startPosition with { Z = z }, targetPosition with { Z = z }, bounceDuration, flyDuration, isIncome);
        if (TakeParticles(type, route.Start, Math.Max(1, particlesCount), useUniversal) is not { } particles)
            return null;

        HearViews();
        var flight = new CurrencyFx(particles, route, eachArrivalCounts: type is Effects.Other.FlightFollowers or Effects.Other.FlightRatingStars);
        Homes.Add(flight, layer);
        flight.SetLayer(layer);
        return flight;
    }

    public static CurrencyFx? PlayCoins(Vector3 startPosition, Vector3 targetPosition, int layer, int particlesCount, float bounceDuration, float flyDuration) =>
        GetAndPlay("FlightGems", startPosition, targetPosition, layer, particlesCount, bounceDuration, flyDuration, true, true, false);

    public static void StopFx(CurrencyFx fx) => fx.Clear();

    /// <summary>Removes all flights that belong on the layer, including those that a lesson has lifted above it.</summary>
    public static void ClearLayer(int layer)
    {
        foreach (var flight in AtHomeOn(layer))
            flight.Clear();
    }

    internal static void Forget(CurrencyFx flight) => Homes.Remove(flight);

    private static List<PoolableFx>? TakeParticles(string type, Vector3 place, int count, bool useUniversal)
    {
        var particles = new List<PoolableFx>(count);
        while (particles.Count < count)
        {
            // A missing effect is found out with the first particle, so there are no others to give back.
            var particle = FxManager.Get(useUniversal ? Effects.Other.Flying_Currency_Universal : type, null, place, autoRelease: false);
            if (particle == null || (useUniversal && !particle.Get<FlyingCurrency>()!.Init(type)))
            {
                FxManager.Release(particle);
                return null;
            }
            particles.Add(particle);
        }
        return particles;
    }

    private static void HearViews()
    {
        if (_hearsViews)
            return;
        _hearsViews = true;
        BasePopup.CloseComplete += static _ => DropFromPopups();
        BaseMessageBox.CloseComplete += static _ => DropFromMessageBoxes();
        BasePage.CloseComplete += static _ =>
        {
            DropFromMessageBoxes();
            DropFromPopups();
        };
        TutorialController.Started += static _ => FollowLesson();
        TutorialController.Complete += static _ => FollowLesson();
    }

    private static void DropFromPopups()
    {
        if (BasePopup.IsStackEmpty)
            Move(LayerHelper.Popup, LayerHelper.Page);
    }

    private static void DropFromMessageBoxes()
    {
        if (BaseMessageBox.IsCloseValid)
            return;
        var below = BasePopup.IsStackEmpty ? LayerHelper.Page : LayerHelper.Popup;
        Move(LayerHelper.MessageBox, below);
        Move(LayerHelper.Interactive, below);
    }

    private static void Move(int from, int to)
    {
        foreach (var flight in AtHomeOn(from))
        {
            Homes[flight] = to;
            if (flight.CurrentLayer != LayerHelper.Tutorial)
                flight.SetLayer(to);
        }
    }

    private static void FollowLesson()
    {
        foreach (var (flight, home) in Homes)
            flight.SetLayer(TutorialController.IsRunning ? LayerHelper.Tutorial : home);
    }

    private static CurrencyFx[] AtHomeOn(int layer) => [.. Homes.Where(h => h.Value == layer).Select(static h => h.Key)];
}
