/*
 * Checks a messenger that calls listeners by event name: their order, the rule that a name keeps
 * one signature, and what happens to listeners that leave in mid-dispatch or when the game ends. A
 * and B record their calls in heard, so the joined letters show who ran and in which order.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class MessengerTests : GameTest
{
    private readonly List<string> heard = [];

    private void A() => heard.Add("A");
    private void B() => heard.Add("B");

    [Fact]
    public void Listeners_run_in_order_until_they_leave()
    {
        Messenger.Dispatch("x");
        Messenger.Subscribe("x", A);
        Messenger.Subscribe("x", B);
        Messenger.Subscribe("x", A);
        Messenger.Dispatch("x");
        // A is subscribed twice and only its last entry goes, which leaves A then B; removing the
        // first would have left B then A.
        Messenger.Unsubscribe("x", A);
        Messenger.Dispatch("x");
        Messenger.Unsubscribe("x", A);
        Messenger.Unsubscribe("x", B);
        // Unsubscribing a listener that is already gone is tolerated, while RemoveListener below
        // throws for it.
        Messenger.Unsubscribe("x", B);
        Messenger.Dispatch("x");

        Assert.Equal("ABA" + "AB", string.Concat(heard));
        Assert.Contains("doesn't know about", Assert.Throws<Messenger.ListenerException>(() => Messenger.RemoveListener("x", B)).Message);
    }

    [Fact]
    public void One_name_has_one_signature()
    {
        Messenger.Subscribe<string>("x", heard.Add);

        var mismatch = Assert.Throws<Messenger.ListenerException>(() => Messenger.Subscribe<int>("x", _ => { })).Message;
        Assert.Matches("listeners have type .*String.* being added has type .*Int32", mismatch);
        Assert.Throws<Messenger.ListenerException>(() => Messenger.Unsubscribe("x", A));
        Assert.Contains("\"x\"", Assert.Throws<Messenger.BroadcastException>(() => Messenger.Dispatch("x", "a", 2)).Message);
        // The rejected calls have left the string listener in place and working.
        Messenger.Dispatch("x", "a");
        Assert.Equal(["a"], heard);
    }

    [Fact]
    public void Who_leaves_during_a_dispatch_still_hears_it()
    {
        Messenger.Subscribe("x", () => Messenger.Unsubscribe("x", B));
        Messenger.Subscribe("x", B);
        // The first dispatch works on the list as it was when it began, so B still runs; the
        // second no longer reaches it.
        Messenger.Dispatch("x");
        Messenger.Dispatch("x");
        Assert.Equal(["B"], heard);
    }

    [Fact]
    public void The_end_of_the_game_empties_all_but_permanent_names()
    {
        Messenger.Subscribe("passing", A);
        Messenger.Subscribe("lasting", B);
        Messenger.MarkAsPermanent("lasting");
        // Destroying the helper object stands in for the end of the game: it clears the names that
        // were not marked permanent.
        EngineObject.DestroyNow(Search.Find("MessengerHelper"));
        Messenger.Dispatch("passing");
        Messenger.Dispatch("lasting");
        Assert.Equal(["B"], heard);
    }
}
