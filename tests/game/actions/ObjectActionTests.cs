/*
 * Runs actions of the kit inside a state machine and checks what they leave behind: the state
 * reached, the variables, the object tree, the components or the reported errors. Most tests hand
 * action text to Run, which enters it as the state "Go", then compare through Expect or read the
 * scene through Part and Machine. Actions joined by " + " share one state and run in the order
 * written. Again enters the state once more, which shows whether an action carries something over
 * from an earlier visit. A few tests build an action object and call Enter on it directly, without
 * a state around it.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests;

/// <summary>
/// The rows depend on the shape of the scene. The table owns the machine and has the plate as child
/// 0 and the empty bowl as child 1. The plate carries A, B and C in that order; another C, tagged
/// Deep and turned by 70 degrees, lies in A. B is switched off, so its child Seed is hidden
/// although Seed itself is switched on. Moving or renaming one of these changes the expected values
/// of many rows.
/// </summary>
public sealed class ObjectActionTests : KitTest
{
    /// <summary>How many PINGs have reached the plate, the food A on it, and what lies in A.</summary>
    private string Pings =>
        string.Join(' ', Part("Plate").GetComponentsInChildren<StateMachine>().Select(machine => machine.Get<int>("pings")));

    /// <summary>
    /// A null path means that the search must leave nothing in the variable and still finish. Child
    /// indexes past the end wrap around in these searches: on the plate's three children, 7 gives 7
    /// mod 3 = 1, which is B, and 3 gives 0, which is A. The list [0, 5] starts at the table, so it
    /// goes to the plate and then to 5 mod 3 = 2, its C. The list [1, 0] ends in the empty bowl and
    /// finds nothing.
    /// </summary>
    [Theory]
    [InlineData("WJ_GetChild: { childName: C, withTag: '', storeResult: $thing }", "Plate/A/C")]
    [InlineData("JD2_WJ_GetChild: { childName: C, storeResult: $thing }", "Plate/C")]
    [InlineData("WJ_GetChild: { withTag: Deep, storeResult: $thing }", "Plate/A/C")]
    [InlineData("WJ_GetChild: { childName: Seed, storeResult: $thing }", "Plate/B/Seed")]
    [InlineData("WJ_GetActiveChild: { childName: Seed, storeResult: $thing }", null)]
    [InlineData("GetActiveChild: { GetFirstActiveGO: true, childName: Seed, storeResult: $thing }", "Plate")]
    [InlineData("WJ_GetChildRotation: { childName: C, withTag: Deep, GORotation: 70, storeResult: $thing }", "Plate/A/C")]
    [InlineData("WJ_GetChildRotation: { childName: C, withTag: Deep, GORotation: 71, storeResult: $thing }", null)]
    [InlineData("ShopGetChild: { childName: C, withTag: '', Scale: 3, storeResult: $thing }", "Plate/C")]
    [InlineData("ShopGetChild: { childName: C, Scale: 3, storeResult: $thing }", null)]
    [InlineData("WJ_GetChildNum: { sceneObject: Plate, childIndex: 7, store: $thing }", "Plate/B")]
    [InlineData("WJ_GetChildNumNum: { childIndexes: [0, 5], store: $thing }", "Plate/C")]
    [InlineData("WJ_GetChildNumNum: { childIndexes: [1, 0], store: $thing }", null)]
    [InlineData("JW_CRE_CHILDNUMNUM: { sceneObject: Plate, childIndexes: [3, 0], store: $thing }", "Plate/A/C")]
    [InlineData("ZJ_GetLastChild: { sceneObject: Plate, store: $thing }", "Plate/C")]
    [InlineData("GetParentNumNum: { sceneObject: Plate/A/C, parentLevel: 2, storeResult: $thing }", "Plate")]
    [InlineData("GetParentNumNum: { sceneObject: Plate/A, parentLevel: 3, storeResult: $thing }", null)]
    [InlineData("WJ_GetNearestChild: { fromObj: Plate/A/C, parent: Plate, maxNeedDistance: 99, storeSceneObject: $thing }", "Plate/A")]
    [InlineData("WJ_GetNearestChild: { parent: Plate, maxNeedDistance: 24, storeSceneObject: $thing }", null)]
    [InlineData("WJ_GetNearestChild: { parent: Plate, storeSceneObject: $thing }", "Plate/A")]
    [InlineData("QX_SetSceneObjects: { setSceneObjects: [{ variable: $thing, sceneObject: Plate }] }", "Plate")]
    public void Searches_find_their_object(string action, string? path)
    {
        Run(action);
        Expect("Done");
        // The comparison is by reference, because two objects are called C and a check by name
        // could not tell Plate/C from Plate/A/C.
        Assert.Same(path == null ? null : Part(path), Machine.Get<SceneObject?>("thing"));
    }

    /// <summary>
    /// The expected text is either the state reached or "variable=value". Seed shows the two
    /// meanings of active: WJ_isGOActive answers No because its parent B is off, while
    /// isEnubleSceneObject stores True for Seed's own switch. The two destroying rows differ as
    /// well: after WJ_FastDestroyObject the next action already counts 2 children, but after
    /// DestroyChildren the comparison in the same state still finds children and takes greaterThan.
    /// </summary>
    [Theory]
    [InlineData("WJ_GetChildNum: { sceneObject: Bowl, NoChildren: NO }", "No")]
    [InlineData("JW_CRE_CHILDNUMNUM: { sceneObject: Bowl, childIndexes: [0], NoChild: NO }", "No")]
    [InlineData("ZJ_CompareChildCount: { childCount: 3, lessThan: YES, greaterThan: NO }", "Yes")]
    [InlineData("ZJ_GetMoostRightChildPosX: { sceneObject: Plate, mooustRightX: $x }", "x=290")]
    [InlineData("WJ_isGOActive: { sceneObject: Plate/B/Seed, goIsActive: YES, goIsNotActive: NO }", "No")]
    [InlineData("isEnubleSceneObject: { sceneObject: Plate/B/Seed, isEnable: $flag }", "flag=True")]
    [InlineData("WJ_SetActiveGO: { sceneObject: [Plate/B], IsActive: [true] } + XQ_isGOActive: { sceneObject: Plate/B, goIsActive: YES }",
        "Yes")]
    [InlineData("JD2_SetActiveGO: { IsActive: false }", "Done")]
    [InlineData("WJ_SceneObjectCompareName: { object1: Plate/C, object2: Plate/A/C, ifTrue: YES }", "Yes")]
    [InlineData("XJ_SetSublink: { sceneObject: Plate/A, delta: 1 } + ZJ_GetAllChild: { parent: Plate, arrChild: $things }",
        "things=B, A, C")]
    [InlineData("WJ_FastDestroyObject: { sceneObject: Plate/A } + QV_GetChildCount: { sceneObject: Plate, storeResult: $n }", "n=2")]
    [InlineData("DestroyChildren: { sceneObject: Plate } + ZJ_CompareChildCount: { sceneObject: Plate, equal: YES, greaterThan: NO }",
        "No")]
    [InlineData("WJ_SpecificTagAnalyzer: { storeTag: $text }", "text=HE")]
    [InlineData("QY_FIND_IN_CHILD: { sceneObject: $other, childName: A }", "Done")]
    [InlineData("KeepPointInBounds: { minX: 4, resultX: $x }", "x=4")]
    [InlineData("MatchFoodsToWindows: { FoodGroup: Plate, windowsCount: 1, vectorArray: $things }", "things=A")]
    [InlineData("CompareWeights: { lPlecho: 2, AnimationName: $text }", "text=Vesi_12")]
    [InlineData("QY_Tween_Complet: { tag: nothing }", "Done")]
    public void Queries_branch_and_store(string actions, string expected)
    {
        Run(actions);
        Expect(expected);
    }

    /// <summary>
    /// The second value lists the names left on the plate, in child order. A delay of 1 has not run
    /// out when the check is made, so A is still there. Asking for 4 random children of 3 removes
    /// none. An empty variable among the objects to destroy is passed over and the entries after it
    /// are still handled, and an empty source creates no copy.
    /// </summary>
    [Theory]
    [InlineData("DestroyAllChildrenGO: { sceneObject: Plate }", "")]
    [InlineData("WJ_DestroyAllChildrenGO: { sceneObject: Plate, ExcludedNamesGo: [B] }", "B")]
    [InlineData("ZX_DestroyNumChildren: { target: Plate, amount: 2 }", "C")]
    [InlineData("WJ_DestroyObject: { sceneObject: [Plate/A, $other, Plate/C] }", "B")]
    [InlineData("WJ_DestroyObject: { sceneObject: [Plate/A], delay: 1 }", "A B C")]
    [InlineData("QZ_DestroyRandomChildren: { obj: Plate, count: 4 }", "A B C")]
    [InlineData("WJ_SetParent: { sceneObject: Bowl, parent: Plate }", "A B C Bowl")]
    [InlineData("WJ_CreateObject: { sceneObject: Bowl, parentObject: Plate, newObjectCount: 2 }", "A B C Bowl(Clone) Bowl(Clone)")]
    [InlineData("WJ_CreateObject: { sceneObject: $other, parentObject: Plate }", "A B C")]
    [InlineData("AddBoolToRightObj: { sceneObject: Bowl, CorrectGObjParent: Plate/A, InCorrectGObjParent: Plate }", "A B C NBowl")]
    public void Children_come_and_go(string action, string left)
    {
        Run(action);
        Expect("Done");
        Assert.Equal(left, string.Join(' ', Part("Plate").Transform.Children.Select(child => child.Name)));
    }

    [Fact]
    public void Random_children_go_on_every_second_frame()
    {
        Run("SetValue: { store: $n, value: 2 } + QZ_DestroyRandomChildren: { obj: Plate, count: $n }");
        // Each pair holds the children left and the state after one more step. Of three children
        // one is gone by the first step and the second by the third step, with an idle frame after
        // each. The state is left only at the fifth step, so a change in the pacing shows up here
        // even if the final count stays right.
        foreach (var (left, state) in new[] { (2, "Go"), (2, "Go"), (1, "Go"), (1, "Go"), (1, "Done") })
        {
            Host.Step();
            Assert.Equal((left, state), (Part("Plate").Transform.ChildCount, Machine.ActiveState));
        }
    }

    [Fact]
    public void A_written_count_of_children_goes_at_each_visit()
    {
        // The count is a literal here, not a variable, and must not be used up by the first visit:
        // 3 children become 2, then 1. Five steps are enough for a visit, as removing two children
        // takes no longer than that.
        Run("QZ_DestroyRandomChildren: { obj: Plate, count: 1 }");
        Host.Step(5);
        Again();
        Host.Step(5);
        Assert.Equal((1, "Done"), (Part("Plate").Transform.ChildCount, Machine.ActiveState));
    }

    /// <summary>The first visit is for the empty bowl, the second for the plate.</summary>
    [Theory]
    [InlineData("JW_COO_SetDirectionMoveTo: { owner: $thing, delta: 10, k: 3, outDelta: $x }", "x=-20")]
    [InlineData("MatchFoodsToWindows: { FoodGroup: $thing, windowsCount: 1, resize: true, vectorArray: $things }", "things=A")]
    [InlineData("SlideToPlaces: { target: $thing, places: [[7, 0]] } + Place: { target: Plate/A, storeX: $x }", "x=7")]
    [InlineData("Pizza_FollowMouse: { movementGO: $thing, needDistance: -1, OnMouseDown: true, WrongEnterPoint: NO }", "Go")]
    public void What_is_written_in_an_action_holds_for_the_next_object_too(string action, string expected)
    {
        Run(action);
        // The variable changes between the visits while the text of the action stays the same. An
        // action that overwrote its own options while handling the bowl would work on the plate
        // with the wrong values.
        Machine.Set("thing", Part("Plate"));
        Again();
        Expect(expected);
    }

    [Fact]
    public void A_ghost_copy_never_starts_its_machines()
    {
        Run("AddSpot");
        var result = new Var<SceneObject?>(value: null);
        // The action is entered by hand, so its result goes into a Var made here and not into a
        // variable of a machine. Taking the name of the source keeps the copy called "Plate"
        // instead of "Plate(Clone)".
        var create = new WJ_CreateObject { sceneObject = Part("Plate"), storeObject = result, getSourceObjectName = true, tag = "Ghost" };
        create.DontUseFinish = true;
        create.Enter();
        var ghost = result.Value!;
        // The machines are collected before the components are destroyed, since a later search of
        // the ghost would no longer find them.
        var machines = ghost.GetComponentsInChildren<StateMachine>();
        new JD2_DestroyComponents().RecursiveDoDestroyComponent(ghost);
        // The broadcast comes before the next step, in the same frame as the copying. A count
        // above 0 would mean that a machine of the ghost had started and heard the event before it
        // was removed.
        StateMachine.Broadcast("PING");
        Assert.Equal([0, 0, 0], machines.Select(machine => machine.Get<int>("pings")));

        Host.Step();
        Assert.Equal(("Plate", "Ghost", null, new Vector3(10, 20, 30)),
            (ghost.Name, ghost.Tag, ghost.Transform.Parent, ghost.Transform.Position));
        // Checked only after a step, when the destruction has taken effect. A Transform is the one
        // component that may remain on the ghost and its children.
        Assert.All(ghost.GetComponentsInChildren<Component>(), left => Assert.IsType<Transform>(left));
    }

    /// <summary>
    /// The plate stands at (10, 20). Without options [1, 2] is a world position; with LocalPosition
    /// it is added to that of the plate, giving (11, 22); with resetLocalPosition the written
    /// position is dropped and the copy sits on its parent at (10, 20).
    /// </summary>
    [Theory]
    [InlineData("", 1, 2)]
    [InlineData("LocalPosition: true", 11, 22)]
    [InlineData("LocalPosition: true, resetLocalPosition: true", 10, 20)]
    public void A_copy_is_placed_in_the_world_or_on_its_parent(string options, float x, float y)
    {
        // Doubled braces give the single braces of the action text. When options is empty the text
        // ends in a comma, which YAML allows in a flow mapping.
        Run($"WJ_CreateObject: {{ sceneObject: Plate/A/C, parentObject: Plate, position: [1, 2], storeObject: $thing, {options} }}");
        var copy = Machine.Get<SceneObject>("thing");
        // The z of the position is replaced by the angle around z, so that one comparison covers
        // the place and the rotation of 70 degrees that the copy takes over from its source.
        AssertNear(new(x, y, 70), copy.Transform.Position with { z = copy.Transform.EulerAngles.z });
        Assert.Equal("Deep", copy.Tag);
    }

    [Theory]
    [InlineData("CreateCopy: { sceneObject: asset Card, parentObject: Plate }")]
    [InlineData("XQ_SimplePool_CreateObject: { sceneObject: asset Card, parentObject: Plate }")]
    [InlineData("StateMachineFSMAdd: { sceneObject: Plate/C, Templates: [Card] }")]
    public void A_new_machine_knows_the_parent_of_its_object(string action)
    {
        // The value "parent" is looked up when the machine gets its variables. The object must
        // therefore already hang on the plate by then, or home would not be the plate. Both
        // resources are written before Run, because the action loads them.
        Author("resources/Card.graph.yaml", "variables: { home: { kind: object, value: parent } }\nstates: { Idle: {} }");
        Author("resources/Card.yaml", "with: { StateMachine: { graph: Card } }");
        Run(action);
        Expect("Done");
        // A copy is added as the last child, and Plate/C is already the last one, so the same
        // lookup serves all the rows.
        Assert.Same(Part("Plate"), Part("Plate").Transform.Children.Last().GetComponent<StateMachine>()?.Get<SceneObject>("home"));
    }

    [Fact]
    public void A_pooled_object_is_used_again()
    {
        Run("XQ_SimplePool_CreateObject: { sceneObject: Plate/C, simplePool: Bowl, storeObject: $other }");
        var first = Machine.Get<SceneObject>("other");
        // Giving the object back must name the same pool, the bowl, as the creating action does.
        // It is only switched off, which lets the next visit hand out the same instance and switch
        // it on again.
        new XQ_SimplePool_Destroy { simplePool = Part("Bowl"), sceneObject = first }.Enter();
        Assert.False(first.ActiveSelf);
        Again();
        Assert.Same(first, Machine.Get<SceneObject>("other"));
        Assert.True(first.ActiveSelf);
    }

    [Fact]
    public void A_component_is_added_for_the_length_of_a_state()
    {
        // Delay keeps the machine in the state, so the collider can be examined before the exit
        // removes it. The path center.y reaches into a part of a vector property.
        Run("WJ_AddComponent: { component: SphereCollider, removeOnExit: true, property: { path: center.y, value: 4 } } + Delay");
        Assert.Equal(4, Table.GetComponent<SphereCollider>()!.Center.y);
        Machine.RaiseEvent("YES");
        // The event leaves the state, and the step lets the removal take effect before the
        // component is looked up.
        Host.Step();
        Assert.Null(Table.GetComponent<SphereCollider>());
    }

    [Fact]
    public void A_body_that_was_there_before_the_state_stays()
    {
        // The body exists when AddComponent runs, so removeOnExit must not apply to it. The
        // gravity scale of 2 after the exit shows that it is still the body set up by the first
        // action and not a new one.
        Run("QX_Rigidbody2D: { gravityScale: 2 } + AddComponent: { component: Body, removeOnExit: true } + Delay");
        Machine.RaiseEvent("YES");
        Host.Step();
        Assert.Equal(2, Table.GetComponent<Body>()?.GravityScale);
    }

    [Fact]
    public void A_property_can_be_that_of_a_component_of_a_named_object()
    {
        // The Body goes on the table, but the property belongs to the object in $thing, here the
        // bowl. The first part of the path, BoxCollider, picks the component there, which is why
        // the collider has to be made first.
        Run("QX_BoxCollider: { sceneObject: Bowl, enabled: true } + "
            + "WJ_AddComponent: { component: Body, property: { on: $thing, path: BoxCollider.size.x, value: 4 } }");
        Expect("Done");
        Assert.Equal(4, Part("Bowl").GetComponent<BoxCollider>()!.Size.x);
    }

    [Fact]
    public void A_state_sets_up_the_component_that_it_adds_at_every_visit()
    {
        Run("AddComponent: { component: SphereCollider, removeOnExit: true } + WJ_SetSphereSize: { radius: 30 } + Delay");
        Again();
        // Leaving the state removes the first collider and the second visit adds another. Exactly
        // one may be left, and its radius must be 30, so the size has to reach the new collider
        // and not the one being removed.
        Assert.Equal(30, Assert.Single(Table.GetComponents<SphereCollider>()).Radius);
    }

    [Fact]
    public void A_state_can_replace_a_collider()
    {
        // Both actions run in one state, so the second must not take the collider that is being
        // destroyed for a usable one. If it did, none would be left to compare.
        Run("""
            DestroyComponent: { sceneObject: Plate, component: BoxCollider } + QX_BoxCollider: { sceneObject: Plate, enabled: true }
            """);
        Assert.Equal(Vector3.One, Part("Plate").GetComponent<BoxCollider>()?.Size);
    }

    /// <summary>
    /// Each row must report exactly one error, of which only a part is compared, and still reach
    /// Done. In the last row the index in the message is the position in the list: entry 0 leads to
    /// the plate, entry 1 asks for its child 5, and unlike in the searches by number this does not
    /// wrap around.
    /// </summary>
    [Theory]
    [InlineData("AddComponent: { component: System.Diagnostics.Process }", "Can't add component: System.Diagnostics.Process")]
    [InlineData("QZ_AddComponent: { component: Body, property: { path: frozen, value: true } }", "has no property")]
    [InlineData("DestroyComponent: { component: Body }", "No such component: Body")]
    [InlineData("ZJ_LoadObjectBuName: { objectVariable: $thing, Path: Nowhere }", "The object was not found by the specified path")]
    [InlineData("WJ_SendEventToChild: { childLevel: [0, 5] }", "No child level, index 1")]
    public void Faults_are_told_and_the_graph_goes_on(string action, string error)
    {
        Run(action);
        Assert.Contains(error, Assert.Single(Host.Errors));
        Assert.Equal("Done", Machine.ActiveState);
    }

    [Fact]
    public void Machines_are_added_to_a_hidden_object_and_it_stays_hidden()
    {
        Run("StateMachineFSMAdd: { sceneObject: Plate/B/Seed, Templates: [Counter, Counter, Counter], activeTemplates: true }");
        var seed = Part("Plate/B/Seed");
        // The first machine is named FSM without a number and the next ones count from 1, so three
        // machines on one object can be told apart.
        Assert.Equal(["FSM", "FSM1", "FSM2"], seed.GetComponents<StateMachine>().Select(machine => machine.Name));
        Assert.False(seed.ActiveInHierarchy);
        // Seed is hidden only through B. Switching B on is what lets the added machines start and
        // enter Idle.
        Part("Plate/B").SetActive(true);
        Host.Step();
        Assert.All(seed.GetComponents<StateMachine>(), machine => Assert.Equal("Idle", machine.ActiveState));
    }

    [Fact]
    public void An_object_that_gets_machines_keeps_its_place_on_a_plate_that_has_not_grown_yet()
    {
        // At a plate scale of 0 every world position and size on it collapses, and the local
        // values can't be worked back from them. Adding a machine must therefore preserve the
        // local position and scale themselves, which are compared once the plate is back at full
        // size.
        Run("Place: { target: Plate, what: Scale, to: [0, 0, 1] } + StateMachineFSMAdd: { sceneObject: Plate/C, Templates: [Counter] }");
        Expect("Done");
        Part("Plate").Transform.LocalScale = Vector3.One;
        var thing = Part("Plate/C").Transform;
        Assert.Equal((new Vector3(20, 0), new Vector3(3, 3, 1)), (thing.LocalPosition, thing.LocalScale));
    }

    [Fact]
    public void A_graph_from_a_file_is_not_replaced_by_the_list()
    {
        Author("resources/Other.graph.yaml", "states: { Other: {} }");
        Run("QX_SetTemplate: { SceneObject: Plate, templates: [{ template: Other }, { template: Other }] } + "
            + "QX_SetTemplate: { SceneObject: Bowl, templates: [{ template: Other }] }");
        Host.Step();
        // Two entries leave the plate with two machines, not three: the one that already had a
        // graph stays in Idle and only one Other is added.
        Assert.Equal(["Idle", "Other"], Part("Plate").GetComponents<StateMachine>().Select(machine => machine.ActiveState));
        Assert.Equal("Other", Part("Bowl").GetComponent<StateMachine>()!.ActiveState);
    }

    /// <summary>
    /// The counts are for the plate, for A and for the C in A. Levels start at the table unless an
    /// object is named, so [0, 0, 0] leads over the plate and A to C. With recursive each object on
    /// the way gets the event and the last one gets it twice, giving "1 1 2". Going up from C by
    /// two levels recursively reaches A and the plate but not C itself. JD2_WJ_SendEventToChild
    /// stops at the plate when child 5 is missing.
    /// </summary>
    [Theory]
    [InlineData("SendEvent: { eventTarget: all, sendEvent: PING }", "1 1 1")]
    [InlineData("SendEventToManyGOs: { eventTarget: [Plate, Plate/A/C], sendEvent: PING }", "1 0 1")]
    [InlineData("WJ_CustomSendEvent: { eventTarget: Plate/A, SendToParent: true, sendEvent: PING, delay: 0.0005 }", "1 1 0")]
    [InlineData("WJ_CustomSendEvent: { eventTarget: Plate/A, SendToParent: true, SendToChildNum: 0, sendEvent: PING }", "0 1 0")]
    [InlineData("WJ_SendEventToChild: { childLevel: [0, 0], sendEvent: PING }", "0 1 0")]
    [InlineData("WJ_SendEventToChild: { childLevel: [0, 0, 0], recursive: true, sendEvent: PING }", "1 1 2")]
    [InlineData("JD2_WJ_SendEventToChild: { childLevel: [0, 5], sendEvent: PING }", "1 0 0")]
    [InlineData("WJ_SendEventToChild: { sceneObject: Plate, childLevel: [3], sendEvent: PING }", "0 0 0")]
    [InlineData("WJ_SendEventToParent: { sceneObject: Plate/A/C, parentLevel: 2, sendEvent: PING }", "1 0 0")]
    [InlineData("WJ_SendEventToParent: { sceneObject: Plate/A/C, parentLevel: 2, recursive: true, sendEvent: PING }", "1 1 0")]
    [InlineData("QX_SendEventToGoInArray: { arrays: [Plate/A, Bowl], fsmEvent: PING }", "0 1 0")]
    public void Events_reach_their_receivers(string action, string pings)
    {
        Run(action);
        Expect("Done");
        Assert.Equal(pings, Pings);
    }

    [Fact]
    public void A_delayed_event_goes_to_the_object_that_the_variable_held_at_first()
    {
        Run("SendEvent: { eventTarget: $thing, sendEvent: PING, delay: 0.5 }");
        // The visits follow each other well within the delay, so several events are waiting at
        // once. Each has to keep the target it had when it was sent; reading $thing only at
        // delivery would send them all to Plate/A/C.
        foreach (var path in new[] { "Plate/A", "Plate/A/C" })
        {
            Machine.Set("thing", Part(path));
            Again();
        }
        Host.StepSeconds(0.6f);
        Assert.Equal("0 1 1", Pings);
    }

    [Fact]
    public void A_delayed_send_finishes_when_its_event_has_gone_out()
    {
        Run("SendEvent: { eventTarget: Plate, sendEvent: PING, delay: 0.5 }");
        // The checks lie on both sides of the delay of 0.5: at 0.45 seconds nothing has arrived
        // and the state is still held, at 0.55 the event has arrived and the state is left.
        Host.StepSeconds(0.45f);
        Expect("Go");
        Assert.Equal(0, StateMachine.On(Part("Plate"))!.Get<int>("pings"));
        Host.StepSeconds(0.1f);
        Expect("Done");
        Assert.Equal(1, StateMachine.On(Part("Plate"))!.Get<int>("pings"));
    }

    [Fact]
    public void The_event_bus_gets_the_object()
    {
        SceneObject? heard = null;
        // The listener has to be there before Run, since the action sends its event as soon as the
        // state is entered.
        Messenger.AddListener<SceneObject>("PICKED", picked => heard = picked);
        Run("JW_SendMessengerEventWithArgs: { owner: Bowl, eventName: PICKED }");
        Assert.Same(Part("Bowl"), heard);
    }

    [Fact]
    public void Arrays_are_handed_to_another_machine_by_name()
    {
        // Objects and names are paired by index. The bowl's position goes to spot, and the plate
        // has no name to go to. In the second action the plate meets a name that the receiver
        // lacks and is passed over, without shifting the bowl away from thing.
        Run("QX_GetVector3FromArray: { sceneObject: Plate, array: [Bowl, Plate], arrayNames: [spot], SetPosition: true } + "
            + "QX_GetSceneObjectFromArray: { sceneObject: Plate, array: [Plate, Bowl], arrayNames: [absent, thing] }");
        var receiver = StateMachine.On(Part("Plate"))!;
        Assert.Equal((Part("Bowl"), new Vector3(0, 0, 30)), (receiver.Get<SceneObject>("thing"), receiver.Get<Vector3>("spot")));
        // With SetPosition the bowl ends at zero, while spot holds (0, 0, 30), so the position is
        // read before the object is moved.
        Assert.Equal(Vector3.Zero, Part("Bowl").Transform.Position);
    }

    [Theory]
    [InlineData("QX_ArrayAddOrDelete: { sceneObject: $thing, array: $things }")]
    [InlineData("ArrayItem: { remove: $thing, array: $things }")]
    public void An_array_can_lose_an_object_that_is_already_destroyed(string action)
    {
        Run(action);
        Machine.Set("things", new[] { Part("Plate"), Part("Bowl") });
        // After the step the bowl is destroyed, yet $thing and the array still refer to it. The
        // second visit has to match that dead reference and must not treat it as an empty variable
        // with nothing to remove.
        EngineObject.Destroy(Part("Bowl"));
        Host.Step();
        Again();
        Expect("things=Plate");
    }

    /// <summary>
    /// The chosen children depend only on the two numbers, and their order counts too. Where there
    /// is a choice it has as many entries as blinkCount; 5 of 5 and a row of 11 give an empty one.
    /// </summary>
    [Theory]
    [InlineData(2, 1, "1")]
    [InlineData(5, 3, "2, 3, 4")]
    [InlineData(5, 5, "")]
    [InlineData(6, 2, "2, 1")]
    [InlineData(6, 5, "5, 4, 2, 1, 0")]
    [InlineData(7, 4, "6, 5, 3, 2")]
    [InlineData(8, 3, "7, 3, 2")]
    [InlineData(9, 5, "8, 7, 4, 3, 2")]
    [InlineData(10, 4, "9, 8, 4, 3")]
    [InlineData(11, 1, "")]
    public void The_blinking_children_are_fixed(int children, int count, string expected)
    {
        var row = new SceneObject("Row");
        for (var i = 0; i < children; i++) Child(row, $"{i}");
        // The array starts with an old entry, so the rows that expect nothing also prove that
        // earlier contents are cleared. The children are named after their index, which makes the
        // text of the array a list of indexes.
        var action = new XJ_GetBlinkObjectsArray { sceneObject = row, blinkCount = count, StoreArray = new(["old"]) };
        action.Enter();
        Assert.Equal(expected, action.StoreArray.ToString());
    }
}
