using System.Text;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Small settings by key. They survive a crash: what a frame changes is in the file when the frame ends.</summary>
public static class Preferences
{
    private const string FileName = "preferences.json";

    /// <summary>The seconds between two tries, because a file that another program uses must not cost a try in every frame.</summary>
    private const double RetryPause = 5;

    private sealed class State : IDisposable
    {
        public readonly JObject Values = [];
        private bool _changed, _isRead;
        private double? _failedAt;

        public State()
        {
            // The start reads some settings once for the whole run, such as the language, so it waits up to a second for another program.
            for (var tries = 10; tries > 0 && !CanRead; tries--)
                Thread.Sleep(100);
            Try(Read);
            DataFolder.Remade += Change;
        }

        private static bool CanRead => DataFolder.CanRead(static file => file == FileName);

        public void Change() => _changed = true;

        public void StepFrame()
        {
            if (_changed && (_failedAt is null || Clock.RealTime >= _failedAt + RetryPause))
                Try(Write);
        }

        public void Dispose()
        {
            if (_changed)
                Try(Write);
        }

        private void Try(Action step)
        {
            try
            {
                step();
                _failedAt = null;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (_failedAt is null)
                    Log.Error($"{FileName} cannot be kept: {e.Message}");
                _failedAt = Clock.RealTime;
            }
        }

        private void Write()
        {
            // A file that could not be opened at the start is read before it is replaced.
            if (!_isRead)
                Read();
            DataFolder.Write(FileName, Encoding.UTF8.GetBytes(Values.ToString()));
            _changed = false;
        }

        private void Read()
        {
            if (!CanRead)
                throw new IOException("Another program uses it.");
            try
            {
                if (DataFolder.Read(FileName) is { } data)
                    foreach (var (key, value) in JsonText.Parse(AssetFile.TextOf(data), FileName))
                        Values.TryAdd(key, value);
            }
            catch (ContentException e)
            {
                Log.Error($"{FileName} is damaged and now called {DataFolder.SetAside(FileName)}. {e.Message}");
            }
            _isRead = true;
        }
    }

    private static State Kept => Game.Current.Part<State>();

    public static int GetInt(string key, int otherwise = 0) =>
        Kept.Values[key] is JValue { Value: long value } ? (int)value : otherwise;

    public static void SetInt(string key, int value) => Set(key, (long)value);

    public static string GetText(string key, string otherwise = "") =>
        Kept.Values[key] is JValue { Value: string value } ? value : otherwise;

    public static void SetText(string key, string value) => Set(key, value);
    public static bool Has(string key) => Kept.Values.ContainsKey(key);

    public static void Delete(string key)
    {
        if (Kept.Values.Remove(key))
            Kept.Change();
    }

    public static void Clear()
    {
        Kept.Values.RemoveAll();
        Kept.Change();
    }

    internal static void StepFrame()
    {
        if (Game.Current.Parts.TryGetValue(typeof(State), out var state))
            ((State)state).StepFrame();
    }

    private static void Set(string key, object value)
    {
        if (Kept.Values[key] is JValue { Value: var before } && Equals(before, value))
            return;
        Kept.Values[key] = new JValue(value);
        Kept.Change();
    }
}
