/*
 * Checks how behavior tree nodes turn their children's statuses into their own, tick by tick. The
 * tests build small trees over scripted Act leaves, call Update with the entity, and compare the
 * statuses returned and often how many times each leaf ran. xUnit makes a new instance for each
 * test, so what one test writes to the blackboard doesn't reach the next.
 */
using lumet.tarn.ai.behaviortree;
using lumet.tarn.ai.behaviortree.node;
using lumet.tarn.ai.behaviortree.node.actions;
using lumet.tarn.ai.behaviortree.node.decorator;
using static lumet.tarn.ai.behaviortree.BehaviorNodeStatus;

namespace tests.ecs;

public class BehaviorTreeTests
{
    private readonly Entity entity_ = new World("Test").CreateEntity(EntityType.Base, isDraft: false).AddAI(0);

    public BehaviorTreeTests() => entity_.ai.blackboard = new Blackboard();

    [Fact]
    public void Selector_goes_on_with_the_child_that_runs()
    {
        var fails = new Act(Failure);
        var runs = new Act(Running, Success);
        var last = new Act(Success);
        var tree = new BehaviorTree("t", new SelectorNode(fails, runs, last));
        // Tick 1 passes the failure and stops at Running; tick 2 resumes there without asking the
        // first child again; tick 3 starts over. That makes 2 runs for the first child and 3 for
        // the second.
        Assert.Equal([Running, Success, Success], [tree.Update(entity_), tree.Update(entity_), tree.Update(entity_)]);
        Assert.Equal((2, 3, 0), (fails.Runs, runs.Runs, last.Runs));
    }

    [Fact]
    public void Sequence_stops_at_the_first_failure_and_starts_afresh()
    {
        var first = new Act(Success);
        var last = new Act(Success);
        var tree = new BehaviorTree("t", new SequenceNode(first, new Act(Failure), last));
        Assert.Equal([Failure, Failure], [tree.Update(entity_), tree.Update(entity_)]);
        Assert.Equal((2, 0), (first.Runs, last.Runs));
        // A tree without a root counts as done at once.
        Assert.Equal(Success, new BehaviorTree("empty", null).Update(entity_));
    }

    [Fact]
    public void Loop_notices_each_end_one_tick_later()
    {
        var action = new Act(Success);
        var tree = new BehaviorTree("t", new LoopDecorator(3, action));
        var results = new List<BehaviorNodeStatus>();
        for (int i = 0; i < 6; i++) results.Add(tree.Update(entity_));
        // Each of the 3 runs costs two ticks, one to run the action and one to notice that it has
        // ended, so Success comes only on tick 6.
        Assert.Equal([Running, Running, Running, Running, Running, Success], results);
        Assert.Equal(3, action.Runs);
    }

    [Fact]
    public void Decorators_ask_the_blackboard()
    {
        // A stored false counts as not set, just like a missing key. A missing key fails a value
        // query even when the query is IsNotEqual.
        entity_.ai.blackboard!["off"] = false;
        entity_.ai.blackboard!["five"] = 5;
        (DecoratorNode, BehaviorNodeStatus)[] cases =
        [
            (new BlackboardDecorator("off", BlackboardDecorator.Query.IsSet, new Act(Success)), Failure),
            (new BlackboardDecorator("off", BlackboardDecorator.Query.IsNotSet, new Act(Success)), Success),
            (new BlackboardDecorator("none", BlackboardDecorator.Query.IsNotSet, new Act(Success)), Success),
            (new BlackboardValueDecorator("five", BlackboardValueDecorator.Query.IsEqual, 5, new Act(Success)), Success),
            (new BlackboardValueDecorator("none", BlackboardValueDecorator.Query.IsNotEqual, 5, new Act(Success)), Failure),
            (new ForceSuccessDecorator(new Act(Failure)), Success),
            (new DecoratorNode(e => e.hasCell, new Act(Success)), Failure),
            (new DecoratorNode(e => e.hasAI, new Act(Running)), Running),
        ];
        foreach ((DecoratorNode node, BehaviorNodeStatus expected) in cases)
            Assert.True(expected == node.Update(entity_), node.name + " " + node.GetPropertiesText());
        // A decorator that has its child refuses another.
        Assert.False(cases[0].Item1.AddChild(new Act(Success)));
        new SetBlackboardValue("five", 6).Update(entity_);
        Assert.Equal(6, entity_.ai.blackboard!.GetIntOrDefault("five", 0));
    }

    private sealed class Act(params BehaviorNodeStatus[] results) : ActionNode
    {
        public int Runs { get; private set; }

        /// <summary>
        /// Runs picks the result and counts the call in one step; once the script is used up its
        /// last entry repeats. At least one result is needed, or the index would be -1.
        /// </summary>
        protected override BehaviorNodeStatus Execute(Entity entity) => results[Math.Min(Runs++, results.Length - 1)];
    }
}
