/*
 * Loads the views listed in Views, switches through the offered languages and measures each
 * localized text against its box. Misfits are collected as language and term instead of stopping
 * at the first, so one run reports them together in the final assertion.
 */
using Kelvo.Engine;

namespace JollyDish.Tests.Parents;

public sealed class ParentTextTests : ParentsTest
{
    private static readonly string[] Views =
    [
        "Prefabs/Parents/Poll", "UI/Views/ParentsQuiz", "UI/rateUsUIView", "UI/rateUsUIView (yes_no_panda)", "UI/rateUsUIView (stars_ok)",
        "UI/contactUsUIView (contact_now_rabbit)", "UI/shareUIView (share_panda)", "UI/shareLockScreen", "UI/shareCopied",
        "UI/exitFormUIView", "UI/Views/ManualView", "Prefabs/ParentZone/Zone", "Prefabs/ParentZone/Corner",
    ];

    [Fact]
    public void Every_text_is_there_and_fits_its_box_in_every_offered_language()
    {
        Begin();
        var texts = Views.SelectMany(view =>
            EngineObject.Clone(Assets.Load<SceneObject>(view)!).GetComponentsInChildren<LocalizedText>(true))
            .Where(text => text.Term != "").ToArray();
        List<string> faults = [];
        foreach (var language in (string[])["en", "ru", "de", "fr", "es"])
        {
            Localization.CurrentCode = language;
            var lines = Assets.Load<TextAsset>("Texts/" + language)!.Text;
            foreach (var text in texts)
            {
                text.Refresh();
                var shown = text.GetComponent<RichTextBase>()!;
                var area = shown.Area;
                var margins = shown.Margins;
                // A term must begin a line of the language file. One unit of overflow is tolerated
                // in either direction. More lines than words means that a word was broken: two
                // words may fill two lines, but not three.
                if (!lines.Contains($"\n{text.Term}: ") || shown.RenderedWidth > area.width - margins.x - margins.z + 1
                    || shown.RenderedHeight > area.height - margins.y - margins.w + 1
                    || shown.LineCount > shown.Text.Split(' ').Length) faults.Add($"{language} {text.Term}");
            }
        }
        // Without this floor the test would pass with no texts found at all.
        Assert.True(texts.Length > 80);
        Assert.Equal("", string.Join(", ", faults));
    }
}
