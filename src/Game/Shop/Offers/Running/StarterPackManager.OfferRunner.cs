using Lumora.Data;

namespace Lumora.Shop;

public sealed partial class StarterPackManager
{
    /// <summary>Puts one starter pack on sale and takes it off again, in a rhythm that goes on while the game is closed.</summary>
    public sealed class OfferRunner
    {
        private readonly StarterPackManager _manager;
        private readonly StarterPackProduct _product;

        public OfferRunner(StarterPackManager manager, StarterPackProduct product)
        {
            (_manager, _product) = (manager, product);
            Timer.Elapsed += BecomeUnavailable;
            CoolDownTimer.Elapsed += BecomeAvailable;
        }

        public event Action<StarterPackProduct>? Available, Unavailable;

        public Timer Timer { get; } = new();
        public Timer CoolDownTimer { get; } = new();
        /// <summary>The saved record of the pack, or null if it has never been on sale.</summary>
        public PackData? Data => _manager.Data.Packs.GetValueOrDefault(_product.OfferId);

        public void Run()
        {
            if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(_product.TriggerId))
                BecomeAvailable();
            else
                FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
        }

        public void Stop()
        {
            FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;
            Timer.StopTimer();
            CoolDownTimer.StopTimer();
        }

        public void OnPurchased()
        {
            if (Data is not { } data)
                return;
            data.PurchaseCount++;
            _manager.Save();
            if (!_product.AvailableForPurchase)
                BecomeUnavailable();
        }

        /// <summary>Returns the end of the phase that runs now, and whether it is of the first kind. Two kinds of phases, such as sale and pause,
        /// take turns, and one of the first kind ended or ends at <paramref name="end"/>.</summary>
        private static (DateTime End, bool IsFirst) GetLastTime(DateTime now, DateTime end, TimeSpan first, TimeSpan second)
        {
            if (end > now)
                return (end, true);
            var round = first + second;
            end += TimeSpan.FromTicks((now - end).Ticks / round.Ticks * round.Ticks);
            return end + second > now ? (end + second, false) : (end + round, true);
        }

        private void OnFeatureUnlocked(string name)
        {
            if (name != _product.TriggerId)
                return;
            FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;
            BecomeAvailable();
        }

        private void BecomeAvailable()
        {
            if (!_product.IsEnabled)
                return;
            if (Data is not { } data)
                StartWindow(_manager.Data.Packs[_product.OfferId] = new(), Clock.Now + _product.DurationTime);
            else if (data.IsRecharged)
                ResumeFromCooldown(data);
            else
                ResumeFromWindow(data);
        }

        private void ResumeFromWindow(PackData data)
        {
            var (end, isLive) = GetLastTime(Clock.Now, data.EndTime, _product.DurationTime, _product.CooldownTime);
            if (!isLive)
                StartCooldown(data, end);
            else if (end == data.EndTime)
                Offer(end);
            else
                StartWindow(data, end);
        }

        // In a later rest the record keeps its old end, from which the same calculation leads on.
        private void ResumeFromCooldown(PackData data)
        {
            var (end, isResting) = GetLastTime(Clock.Now, data.CooldownEndTime, _product.CooldownTime, _product.DurationTime);
            if (isResting)
                CoolDownTimer.RunUntil(end);
            else
                StartWindow(data, end);
        }

        private void BecomeUnavailable()
        {
            Timer.StopTimer();
            CoolDownTimer.StopTimer();
            Unavailable.Raise(_product);
            if (_product.IsEnabled && Data is { } data)
                StartCooldown(data, Clock.Now + _product.CooldownTime);
        }

        private void StartWindow(PackData data, DateTime end)
        {
            (data.IsRecharged, data.EndTime, data.PurchaseCount) = (false, end, 0);
            _manager.Save();
            Offer(end);
        }

        private void StartCooldown(PackData data, DateTime end)
        {
            (data.IsRecharged, data.CooldownEndTime) = (true, end);
            _manager.Save();
            CoolDownTimer.RunUntil(end);
        }

        private void Offer(DateTime end)
        {
            Timer.RunUntil(end);
            Available.Raise(_product);
        }
    }
}
