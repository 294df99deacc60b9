using System.Globalization;

namespace Lumora.Playthrough;

/// <summary>Shows the texts on the screen in all other languages for a moment. Notes where they become much smaller than the English ones, and where
/// a last word stands alone.</summary>
public sealed class TextFit(ScreenTexts texts, string file)
{
    private const float Small = 0.7f, Short = 0.3f;

    private readonly HashSet<string> _noted = [];

    public void Measure(string picture)
    {
        foreach (var text in Scene.FindAll<Text>().Where(static text => text.IsActiveAndEnabled))
        {
            var value = text.Value;
            foreach (var (key, values) in texts.KeysOf(value))
            {
                text.Value = texts.Write(key, values, "en");
                var size = text.FactorSize;
                foreach (var code in texts.Languages.Where(code => texts.IsWritten(key, code)))
                {
                    text.Value = texts.Write(key, values, code);
                    var lines = text.Shown.Split('\n');
                    var isAlone = lines.Length > 1 && !lines[^1].Trim().Contains(' ') && lines[^1].Length < Short * lines.Max(static line => line.Length);
                    if ((text.FactorSize < Small * size || isAlone) && _noted.Add($"{key} {code}"))
                        File.AppendAllText(file, string.Create(CultureInfo.InvariantCulture, $"{picture}\t{key}\t{code}\t{text.FactorSize / size:0.00}\t{string.Join(" | ", lines)}\n"));
                }
            }
            text.Value = value;
        }
    }
}
