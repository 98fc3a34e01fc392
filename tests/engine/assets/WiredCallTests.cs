/*
 * Checks calls that a resource file wires to the notices of a script. One test clones a loaded
 * door, raises both notices and reads what the bell heard; the other loads wires that do not fit
 * and reads the single console message.
 */
namespace Kelvo.Engine.Tests;

public sealed class WiredCallTests : HeadlessTest
{
    public sealed class Bell : Script
    {
        public Notice Rung { get; } = new();
        public readonly Notice<string, int> Told = new();
        public List<string> Heard = [];
        /// <summary>
        /// The default of 9 shows up in the result when a wire passes one value only.
        /// </summary>
        public void Hear(string what, int times = 9) => Heard.Add($"{what} {times}");
        public void Sleep() => Heard.Add("sleep");
        /// <summary>
        /// The two overloads let the wire choose: without a value this one runs, with 3 the other.
        /// </summary>
        public void Swing() => Heard.Add("swing");
        public void Swing(int times) => Heard.Add($"swing {times}");
    }

    [Fact]
    public void Files_wire_calls_and_copies_keep_them()
    {
        Author("resources/Door.yaml", """
            with:
              Bell:
                rung:
                  - { on: self, call: Bell.Hear, with: 7 }
                  - { on: Lamp, call: SceneObject.SetActive, with: false }
                  - { on: self, call: Bell.Enabled, with: false }
                  - { on: self, call: Bell.Swing }
                  - { on: self, call: Bell.Swing, with: 3 }
                told:
                  - { on: self, call: Bell.Hear }
                  - { on: self, call: Bell.Sleep }
            children: [ { name: Lamp } ]
            """);

        var bell = EngineObject.Clone(Assets.Load<Bell>("Door")!);
        bell.Rung.Raise();
        bell.Told.Raise("hello", 2);

        Assert.Empty(Host.Console);
        // The wired 7 arrives as text with the default 9. Raised values fill both parameters of
        // Hear, while Sleep ignores them. The swings are heard although the wire before them
        // switched the bell off.
        Assert.Equal(["7 9", "swing", "swing 3", "hello 2", "sleep"], bell.Heard);
        Assert.False(bell.Transform.GetChild(0).SceneObject.ActiveSelf);
        Assert.False(bell.Enabled);
        // Raising the copy's notices must call the copy, not the loaded resource it came from.
        Assert.Empty(Assets.Load<Bell>("Door")!.Heard);
    }

    [Theory]
    [InlineData("{ on: self, call: Bell.Ring }", "\"Bell.Ring\"")]
    [InlineData("{ on: self, call: Environment.Exit }", "\"Environment.Exit\"")]
    [InlineData("{ on: self, call: Bell.Sleep, with: 1 }", "takes no value")]
    [InlineData("{ on: self, call: Bell.Enabled, with: yes }", "true or false")]
    public void A_call_that_does_not_fit_is_an_error(string call, string message)
    {
        // The call stands on the fourth line, which is the line number the message has to give.
        Author("resources/Door.yaml", $"with:\n  Bell:\n    rung:\n      - {call}");
        Assets.Load<Bell>("Door");
        var error = Assert.Single(Host.Console).Text;
        Assert.Contains("Door.yaml:4: ", error);
        Assert.Contains(message, error);
    }
}
