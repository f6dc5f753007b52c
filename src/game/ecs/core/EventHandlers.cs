/*
 * Handlers of events with one or two arguments, which EventManager keeps as plain delegates and
 * tests for their type at each Send.
 */
namespace lumet.tarn.ecs;

/// <summary>
/// T is contravariant, so a handler of a base class passes that test for a derived class and is
/// called without its wrapper.
/// </summary>
public delegate void EventHandler<in T>(T e);

public delegate void EventHandler<in T1, in T2>(T1 e1, T2 e2);
