namespace Lumora.Playthrough;

/// <summary>Kills the game between two frames, without processes, which costs a tenth of real kills. First it makes each <see cref="Deal"/> from
/// several evenings, and looks at every state of the files on the way: either all is as before, or the whole deal is there. Then the game is cut off
/// again and again during the play, mostly in an <see cref="Occasion"/>. One time in four the disk fills up first, and the game is cut off or closed
/// while it is full, or when it has room again.</summary>
public sealed class Cut(int seed, Diary diary)
{
    private const int Tries = 6, CutsOfADeal = 30, CutsOfASave = 8;
    /// <summary>The most frames of play before a cut.</summary>
    private const int LongestPlay = 600;
    private const int LongestShortage = 300;
    /// <summary>The time in which the player must get through an occasion that lies just ahead, however often it was cut off, in seconds.</summary>
    private const int LongestWay = 1200;
    /// <summary>The time within which an event must pay, in seconds from shortly before the payment.</summary>
    private const int LongestPayment = 400;

    private readonly Random _chance = new(seed);
    private readonly Dictionary<string, int> _inside = Occasion.All.ToDictionary(static occasion => occasion.Name, static _ => 0);
    /// <summary>What bubbles have left on the board meanwhile. They burst when their time is up, whatever the player does.</summary>
    private readonly HashSet<string> _leftovers = [];
    private int _made, _states, _turnedBack, _cuts, _shortages, _damages;

    private sealed class PlugPulled : Exception;

    /// <summary>The names of the only <see cref="Occasion"/>s into which all cuts are aimed. No deal is made then.</summary>
    public string[]? Inside { get; init; }

    public string Run(int times, string saves, string? only)
    {
        var (evenings, missed) = (SavedDay.All(saves, SavedDay.Evening), new List<string>());
        foreach (var deal in Deal.All.Where(deal => Inside is null && (only is null ? deal != Deal.Letter && deal != Deal.Restore : deal.Name == only)))
            MakeSome(deal.Name, deal.StartsIn(saves, evenings), start => Make(deal, start));
        foreach (var known in KnownEvent.All.Where(known => Inside is null && (only is null || only == known.Payment)))
            MakeSome(known.Payment, SavedDay.All(saves, known.Payment), start => AwaitPayment(known, start));
        var aims = Occasion.All.Select(occasion => (Occasion: occasion, Saves: SavedDay.All(saves, occasion.Saves))).Where(aim => aim.Saves.Count > 0 && Inside?.Contains(aim.Occasion.Name) is not false).ToList();
        while (only is null && (Inside is null ? _cuts : _inside.Values.Sum()) < times * CutsOfADeal)
            if (aims.Count == 0 || (Inside is null && _chance.Next(3) == 0))
                PullPlugs(evenings[_chance.Next(evenings.Count)], aim: null);
            else
            {
                var (occasion, before) = aims.MinBy(aim => _inside[aim.Occasion.Name]);
                PullPlugs(before[_chance.Next(before.Count)], occasion);
            }
        return $"cut: seed {seed}, {_made} deals, {_states} states of their files between two frames, {_turnedBack} daily ones sought again under a clock set back, never to be had: {string.Join(", ", missed.DefaultIfEmpty("none"))}; "
            + $"{_cuts} plugs pulled, {_shortages} of them after the disk was full, and {_damages} files damaged, {string.Join(", ", _inside.Select(static inside => $"{inside.Value} inside a {inside.Key}"))}";

        void MakeSome(string name, List<SavedDay> starts, Func<SavedDay, bool> make)
        {
            var (made, left) = (0, starts.Count == 0 ? 0 : times * Tries);
            for (; made < times && left > 0; left--)
                made += make(starts[_chance.Next(starts.Count)]) ? 1 : 0;
            _made += made;
            if (made == 0)
                missed.Add(name);
        }
    }

    /// <param name="aim">An occasion that lies just ahead, or null.</param>
    private void PullPlugs(SavedDay start, Occasion? aim)
    {
        diary.Write(start.Now, $"a profile begins{(aim is null ? "" : $" before a {aim.Name}")}");
        var (files, now, first, last, damaged) = (start.Files, start.Now, (Belongings?)null, (Belongings?)null, (Damage?)null);
        var isWhole = true;
        for (var left = CutsOfASave; left >= 0; left--)
        {
            using var handset = new Handset(_chance.Next()) { Files = new(files), Now = now.AddMinutes(_chance.Next(1, 100)), FrameLength = 0.1, ExpectedErrors = [.. Damage.Errors, .. Handset.FullDiskErrors] };
            var she = NewPlayer();
            handset.Launch();
            handset.Play(static () => SensiblePlayer.Look());
            var loaded = Belongings.Read(isActing: false);
            if (last?.BeforeKill(loaded).LostIn(loaded, damaged?.File) is [_, ..] lost)
                throw new Finding($"After its plug was pulled{(damaged is null ? "" : $" with {damaged.Kind}")} the game has lost {string.Join(", ", lost)}");
            if (damaged is { IsUnreadable: true } && !handset.Files.Values.Any(damaged.Bytes.SequenceEqual))
                throw new Finding($"The damaged file {damaged.File} was not kept aside");
            first ??= loaded;
            if (aim is not null && loaded.AmountOf(aim.Gain) > first.AmountOf(aim.Gain))
                return;
            if (left == 0 && aim is { MustCome: true } && isWhole)
                handset.Play(() => GetThrough(she, aim, first.AmountOf(aim.Gain)));
            if (left == 0 || damaged is { IsNoticeable: false })
                return;

            last = loaded;
            // What the player has launched is still in the air.
            she.Acting += isActing => last = Data.BaseDataManager.RestrictSave ? last : Belongings.Read(isActing || SensiblePlayer.IsHeldUp);
            var (frames, end, afterwards) = (_chance.Next(_chance.Next(aim?.Frames ?? LongestPlay) + 1), LongestPlay * 3, (int?)null);
            handset.FrameEnded = () =>
            {
                if (afterwards is null && (aim is null || aim.IsOn(she) ? frames-- > 0 : end-- > 0))
                    return;
                afterwards ??= _chance.Next(4) == 0 ? FillDisk(handset) : 0;
                if (afterwards-- <= 0)
                    throw new PlugPulled();
            };
            try
            {
                handset.Play(() => she.PlayUntil(static () => false));
            }
            catch (PlugPulled)
            {
                _cuts++;
                if (Occasion.Of(she) is { } occasion)
                    _inside[occasion.Name]++;
            }
            (now, damaged) = (Clock.UtcNow, null);
            if (handset.HasFilledUp && _chance.Next(2) == 0)
            {
                last = Data.BaseDataManager.RestrictSave ? last : Belongings.Read(isActing: true);
                diary.Write("the player closes the game");
                handset.Close();
            }
            files = new(handset.Files);
            diary.Write(now, "the plug is pulled");
            if (_chance.Next(aim is null ? 6 : 30) > 0)
                continue;
            var file = files.Keys.Where(Damage.Threatens).Order(StringComparer.Ordinal).ElementAt(_chance.Next(files.Keys.Count(Damage.Threatens)));
            damaged = Damage.To(file, files[file], _chance);
            files[file] = damaged.Bytes;
            isWhole = false;
            _damages++;
            diary.Write(now, damaged.Kind);
        }
    }

    /// <returns>The number of frames after which the game is cut off.</returns>
    private int FillDisk(Handset handset)
    {
        var frames = _chance.Next(1, LongestShortage);
        diary.Write($"the disk is full for {frames} frames");
        handset.FillDisk(frames);
        _shortages++;
        return _chance.Next(2 * LongestShortage);
    }

    private static async Task GetThrough(SensiblePlayer she, Occasion aim, long before)
    {
        while (Belongings.Read(isActing: false).AmountOf(aim.Gain) <= before)
        {
            if (Clock.RealTime > LongestWay)
            {
                if (aim.IsAhead())
                    throw new Finding($"The game does not get through its {aim.Name} any more. {SensiblePlayer.OnScreen}");
                return;
            }
            await she.PlayUntil(() => she.IsOutOfEnergy || Clock.RealTime > LongestWay || Belongings.Read(isActing: false).AmountOf(aim.Gain) > before);
            if (she.IsOutOfEnergy)
                Player.SetDate(Clock.UtcNow.AddHours(4));
        }
    }

    private bool Make(Deal deal, SavedDay evening)
    {
        var days = deal.Days == 0 ? 0 : _chance.Next(1, deal.Days + 1);
        var now = days == 0 ? evening.Now.AddMinutes(1) : evening.Now.Date.AddDays(days).AddHours(_chance.Next(7, 20));
        if (Seek(deal, evening with { Now = now }) is not ({ } before, var states))
            return false;

        Judge(deal.Name, before, states, deal);
        if (deal.IsDaily)
            TurnBackTheClock(deal, states[^1]);
        return true;
    }

    /// <param name="before">What the player had before.</param>
    /// <param name="deal">The deal that was made, or null for the payment of an event.</param>
    private void Judge(string name, Belongings before, List<SavedDay> states, Deal? deal)
    {
        var isPayment = deal is null;
        var next = states.ConvertAll(LookAtHome);
        // What was earned and not paid yet comes with the next start, so the first state may have all of a payment.
        var first = isPayment ? next[0] : before;
        var gain = ChangeTo(next[^1]);
        if (isPayment ? next[^1].AmountOf(Belongings.Prizes) <= before.AmountOf(Belongings.Prizes) : gain.Count == 0)
            throw new Finding($"The {name} has neither taken nor given anything");
        Console.WriteLine($"{name} on {states[^1].Now:MM-dd} in {states.Count} states: {DealTrial.Describe(gain)}");
        foreach (var (i, state) in next.Index())
        {
            var change = ChangeTo(state);
            // Goods that the store was paid for and did not hand over in time come by letter.
            change.Remove(Belongings.Letters);
            if ((change.Count == 0 && deal?.Turn is null) || DealTrial.IsWhole(change, gain, deal?.Postponed) || (isPayment && HasPayment(change, gain)))
                continue;
            var late = KnownEvent.All.Where(known => known.HasYetToBegin(change, gain)).ToList();
            if (late.Count > 0 && DealTrial.IsWhole(KnownEvent.Without(late, change), KnownEvent.Without(late, gain), deal?.Postponed))
                AwaitNextRuns(late, states[i]);
            else
                throw new Finding($"Killed during the {name}, in state {i + 1} of {next.Count}, the game changes by {DealTrial.Describe(change)}. The whole of it is {DealTrial.Describe(gain)}");
        }
        _states += states.Count;
        PlayOn(states[_chance.Next(states.Count)]);

        Dictionary<string, long> ChangeTo(Belongings state) => DealTrial.Change(first, state, deal).Where(line => !_leftovers.Any(line.Key.StartsWith)).ToDictionary();
    }

    /// <summary>Whether the payment is whole, though the order or the merge that earned it may end a moment later.</summary>
    private static bool HasPayment(Dictionary<string, long> change, Dictionary<string, long> gain)
    {
        var (now, all) = (OfPayment(change), OfPayment(gain));
        return now.SequenceEqual(all) && (all.Count == 0 || now.Exists(static line => line.Key.StartsWith("waiting")) || change.Any(static line => Enum.TryParse<Currency>(line.Key, out _) && line.Value > 0));

        static List<KeyValuePair<string, long>> OfPayment(Dictionary<string, long> lines) =>
            [.. lines.Where(static line => line.Key.StartsWith("prizes") || line.Key.StartsWith("waiting")).OrderBy(static line => line.Key, StringComparer.Ordinal)];
    }

    /// <summary>Plays on for a minute from a state of the files. Nothing may stay blocked.</summary>
    private void PlayOn(SavedDay state)
    {
        using var handset = LaunchAfter(state);
        handset.Play(() => NewPlayer().PlayFor(TimeSpan.FromMinutes(1)));
    }

    /// <summary>Plays until the next runs of the events begin. Each waits until the player has heard how the last one ended.</summary>
    private void AwaitNextRuns(List<KnownEvent> late, SavedDay state)
    {
        using var handset = LaunchAfter(state);
        var she = NewPlayer();
        she.Spending = new(she) { Deal = Deal.NewsAtHome };
        handset.Play(() => she.PlayUntil(() => late.TrueForAll(static known => known.IsOn()) || Clock.RealTime > LongestPayment));
        if (late.Find(static known => !known.IsOn()) is { } missing)
            throw new Finding($"After a kill the next run of the {missing.Name} does not begin");
    }

    /// <summary>Plays until the event pays, and stops. All that the payment brings must come with it.</summary>
    private bool AwaitPayment(KnownEvent known, SavedDay start)
    {
        using var handset = LaunchAfter(start);
        WatchBubbles();
        handset.Play(SensiblePlayer.LookAround);
        var (before, prizes, isPaid, isSaved, states) = (Belongings.Read(isActing: false), known.Prizes(), false, false, new List<SavedDay>());
        handset.FrameEnded = () =>
        {
            isPaid |= known.Prizes() > prizes;
            if (!isPaid && states.Count > 0)
                states.RemoveRange(0, states.Count - 1);
            Keep(states, handset.Files);
        };
        handset.Play(async () =>
        {
            var she = NewPlayer();
            she.Spending = new(she) { Deal = Deal.PaymentOf(known) };
            // What a lesson pays is saved with its end. If the player doesn't get there in time, another save must do.
            await she.PlayUntil(() => IsSaved() || Clock.RealTime > LongestPayment);
            isSaved = IsSaved();
            await Wait.RealSeconds(isSaved ? 5 : 0, Game.Running);
        });
        handset.Close();
        if (isSaved)
            Judge(known.Payment, before, states, deal: null);
        return isSaved;

        bool IsSaved() => isPaid && !Data.BaseDataManager.RestrictSave;
    }

    /// <summary>Takes all that the day offers, and then looks for more on the day before, and on the same day again.</summary>
    private void TurnBackTheClock(Deal deal, SavedDay taken)
    {
        var today = taken;
        while (Seek(deal, today) is ({ }, var states))
            today = states[^1];
        var date = today.Now;
        foreach (var back in (int[])[1, 0])
            if (Seek(deal, today with { Now = date.AddDays(-back) }) is (null, [var later]))
                today = later;
            else
                throw new Finding($"A clock that is set back brings the {deal.Name} of {date:MM-dd} again");
        _turnedBack++;
    }

    /// <summary>Seeks the deal. Returns what the player had just before it, or null if it is not available. The last state is that at the visit's
    /// end.</summary>
    private (Belongings? Before, List<SavedDay> States) Seek(Deal deal, SavedDay start)
    {
        using var handset = new Handset(_chance.Next()) { Files = new(start.Files), Now = start.Now, FrameLength = 0.1 };
        var (before, isMade, states) = ((Belongings?)null, false, new List<SavedDay>());
        handset.Launch();
        WatchBubbles();
        handset.Play(async () => isMade = await deal.Make(NewPlayer(), () =>
        {
            before = Belongings.Read(isActing: false);
            states.Clear();
            handset.FrameEnded = () => Keep(states, handset.Files);
        }));
        handset.Close();
        return isMade ? (before, states) : (null, [new(new(handset.Files), handset.Now)]);
    }

    // Arrays can be compared by reference, because a write replaces them.
    private static void Keep(List<SavedDay> states, Dictionary<string, byte[]> files)
    {
        if (states is not [.., var last] || last.Files.Count != files.Count || files.Any(file => last.Files.GetValueOrDefault(file.Key) != file.Value))
            states.Add(new(new(files), Clock.UtcNow));
    }

    private Belongings LookAtHome(SavedDay state)
    {
        using var handset = LaunchAfter(state);
        handset.Play(SensiblePlayer.LookAround);
        return Belongings.Read(isActing: false);
    }

    private void WatchBubbles()
    {
        _leftovers.Clear();
        Merge.TokenBubble.TimerEnded += bubble =>
        {
            if (bubble.BubbleConfig?.TokenToDrop is { } drop)
                _leftovers.Add($"{drop.Type}:{drop.Level} at ");
        };
    }

    private Handset LaunchAfter(SavedDay state)
    {
        var handset = new Handset(_chance.Next()) { Files = new(state.Files), Now = state.Now.AddSeconds(5), FrameLength = 0.1 };
        handset.Launch();
        return handset;
    }

    private SensiblePlayer NewPlayer() => new(_chance.Next(), diary) { PutsOffImpossibleOrders = true };
}
