/*
 * Checks how EventManager picks and calls handlers. They are kept by event number, and a send
 * reaches those that take as many arguments as it passes. The handlers write to calls_, whose
 * order is what the tests compare; xUnit makes a new instance for each test, so both fields start
 * empty.
 */
namespace tests.ecs;

public class EventManagerTests
{
    private readonly EventManager events_ = new();
    private readonly List<string> calls_ = [];

    [Fact]
    public void Handlers_run_in_order_of_registration_and_only_with_their_number_of_arguments()
    {
        events_.AddEventHandler<int, int>(34, (hour, day) => calls_.Add("a" + hour + day));
        events_.AddEventHandler<int, int>(34, (hour, day) => calls_.Add("b" + hour + day));
        events_.AddEventHandler<int>(34, hour => calls_.Add("one" + hour));
        events_.Send(34, 6, 1);
        events_.Send(35, 6, 1);
        events_.Send(34, 7);
        Assert.Equal(["a61", "b61", "one7"], calls_);
    }

    [Fact]
    public void Same_handler_is_registered_once_per_event()
    {
        events_.AddEventHandler<int>(0, First);
        // Each mention of First makes a new delegate, so the repeat has to be recognised by
        // delegate equality, not by reference.
        events_.AddEventHandler<int>(0, First);
        events_.AddEventHandler<int>(1, First);
        events_.Send(0, 0);
        events_.Send(1, 1);
        events_.RemoveEventHandler<int>(0, First);
        events_.RemoveEventHandler<int>(0, First);
        events_.Send(0, 2);
        events_.AddEventHandler<int>(0, First);
        events_.Send(0, 3);
        Assert.Equal(["first0", "first1", "first3"], calls_);
    }

    [Fact]
    public void Changes_during_a_send_count_from_the_next()
    {
        // The first send still reaches First and not yet Second. In the second send this handler
        // runs again: First is already gone, and adding Second once more changes nothing.
        events_.AddEventHandler<int>(0, _ =>
        {
            events_.RemoveEventHandler<int>(0, First);
            events_.AddEventHandler<int>(0, Second);
        });
        events_.AddEventHandler<int>(0, First);
        events_.Send(0, 1);
        events_.Send(0, 2);
        Assert.Equal(["first1", "second2"], calls_);
    }

    [Fact]
    public void Arguments_are_converted_to_what_the_handler_takes()
    {
        events_.AddEventHandler<string>(0, text => calls_.Add(text ?? "null"));
        events_.Send<object>(0, "boxed");
        events_.Send<object?>(0, null);
        // The conversion fails before the handler's body runs, so calls_ gains no line.
        Assert.Throws<InvalidCastException>(() => events_.Send<object>(0, 5));
        Assert.Equal(["boxed", "null"], calls_);
        events_.RemoveAllEventHandlers();
        events_.Send(0, "nobody");
        Assert.Equal(2, calls_.Count);
    }

    private void First(int value) => calls_.Add("first" + value);

    private void Second(int value) => calls_.Add("second" + value);
}
