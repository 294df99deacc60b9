using System.Text;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Small settings by key. They survive a crash: what a frame changes is in the file when the frame ends.</summary>
public static class Preferences
{
    private const string FileName = "preferences.json";

    private sealed class State : IDisposable
    {
        public readonly JObject Values = Read();
        private bool _changed, _unsaved;

        public void Change() => _changed = true;

        public void StepFrame()
        {
            if (!_changed)
                return;
            _changed = false;
            try
            {
                DataFolder.Write(FileName, Encoding.UTF8.GetBytes(Values.ToString()));
                _unsaved = false;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // A full disk must not cost a try in every frame: the next change tries again, or the game's end.
                _unsaved = true;
                Log.Exception(e, FileName);
            }
        }

        public void Dispose()
        {
            _changed |= _unsaved;
            StepFrame();
        }

        private static JObject Read()
        {
            if (DataFolder.Read(FileName) is not { } data)
                return [];
            try
            {
                return JsonText.Parse(AssetFile.TextOf(data), FileName);
            }
            catch (ContentException e)
            {
                Log.Error($"{FileName} is damaged and now called {DataFolder.SetAside(FileName)}. {e.Message}");
                return [];
            }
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
